import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { VipTagWidget } from '#/components/tag/user_tags';
import { Dadavav } from '#/model/dadavav';

/** Pictures and captions, by name. The first also shows the user's own name as a member's. */
const PRIVILEGES = {
  name: '昵称尊贵红色，专属名称标识',
  gift: '专属VIP礼物，表达爱意',
  message: '消息置顶 ,回复概率提升300%',
  like: '每日喜欢上限提升至 150人',
  notice: '消息已读',
};

/** Shows the privileges in turn, beginning at `initIndex`, counted around. */
export function VipPayBannerWidget({ initIndex }: { initIndex: number }) {
  const all = Object.entries(PRIVILEGES);
  const start = ((initIndex % all.length) + all.length) % all.length;
  return (
    <Carousel loop dots everyMs={10_000} start={start} style={s.all}>
      {all.map(([name, words]) => (
        <View key={name} style={s.one}>
          <Img src={`images/vip_pay_banner_${name}.png`} width={375} height={215} style={s.ground} />
          {name === 'name' && <Myself />}
          <Txt size={16} weight={500} color={colors.white} style={s.words}>
            {words}
          </Txt>
        </View>
      ))}
    </Carousel>
  );
}

function Myself() {
  const { portrait, nick } = Dadavav.instance.currentLogonUser ?? {};
  return (
    <View style={s.me}>
      <Img src={portrait} placeholder="images/avatar_default.png" width={64} height={64} radius={32} style={s.face} />
      <View style={s.line}>
        {!!nick && (
          <Txt size={16} weight={600} color={colors.accentSoft} lines={1} style={s.nick}>
            {nick}
          </Txt>
        )}
        <VipTagWidget />
      </View>
    </View>
  );
}

const s = sheet({
  all: { height: 215 },
  one: { flex: 1, alignItems: 'center' },
  ground: { position: 'absolute', top: 0 },
  words: { position: 'absolute', top: 161 },
  me: { marginTop: 46, alignItems: 'center', gap: 9 },
  face: { borderWidth: 2, borderColor: colors.white },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, height: 21 },
  nick: { maxWidth: 220 },
});
