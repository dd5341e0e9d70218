import { useState } from 'react';
import { Animated, View } from 'react-native';
import { nobleAction } from '#/api/noble_action';
import { useRoute } from '#/base/navigation';
import { int, isMap } from '#/base/record';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Pages } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { getNobliLevelName, NobleManager } from '#/control/noble_manager';
import { useTold } from '#/control/until_told';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { splitList } from '#/utils/common_util';
import { showQuestion } from '#/utils/dialog_util';

/** In the order in which the ranks unlock them. */
const PRIVILEGES = [
  '贵族标识',
  '专属礼物',
  '头像框',
  '进房特效',
  '豪华驾座',
  '隐榜特权',
  '专属资料卡',
  '专属弹幕',
  '世界广播',
  '进房隐身',
  '防踢防禁言',
];
/** How many of them each rank has. */
const UNLOCKED: Record<number, number> = { 1: 3, 2: 5, 4: 7, 8: 9, 16: 10, 32: 11 };

/** Congratulates the user on the rank of the nobility that was just bought. */
export function showDredgeSuccess() {
  const { noble, nobleStatus } = AndroidPayManager;
  return showQuestion(<DredgeSuccess noble={noble} isRenewed={nobleStatus !== 0} />);
}

/** When the rank ends, in seconds: 0 if it isn't there. */
async function endOf(noble: number): Promise<number | undefined> {
  const answer = await nobleAction.doGetNoble(noble);
  return answer.read(({ noble_info }) => {
    const rank = isMap(noble_info) ? noble_info[noble] : undefined;
    return isMap(rank) ? int(0).read(rank.etime ?? 0) : 0;
  });
}

function dateOf(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
}

function DredgeSuccess({ noble, isRenewed }: { noble: number; isRenewed: boolean }) {
  const route = useRoute();
  const endsAt = useTold(() => endOf(noble));
  const unlocked = UNLOCKED[noble] ?? 0;
  return (
    <View style={s.whole}>
      <View style={s.card}>
        <Img src="images/nobility_recharge_bg.png" width={315} style={s.ground} />
        <Txt size={24} weight={700} color={GOLD}>
          恭喜您
        </Txt>
        <Txt size={16} color={GOLD} style={s.rank}>
          成功{isRenewed ? '续费' : '开通'}
          {getNobliLevelName(noble)}贵族
        </Txt>
        <Img src={NobleManager.pictureOf('noble_icon', noble)} width={144} height={144} fit="contain" style={s.clear} />
        <Txt size={18} weight={600} color={GOLD} style={s.unlocked}>
          解锁{unlocked}项特权
        </Txt>
        <Txt size={12} color={colors.gold}>
          截至日期：{endsAt ? dateOf(endsAt) : ''}
        </Txt>
        <Privileges count={unlocked} />
        <Tap sinks guard role="button" onPress={() => route.close()}>
          <Gradient colors={gradients.gold} style={s.button}>
            <Txt size={16} weight={600} color={colors.bronze}>
              开始体验
            </Txt>
          </Gradient>
        </Tap>
      </View>
      <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

const GOLD = colors.gold;
const ON_A_PAGE = 4;

function Privileges({ count }: { count: number }) {
  const [turn] = useState(() => new Animated.Value(0));
  const icons = NobleManager.pictures('privilege_icon');
  const pages = splitList(PRIVILEGES.slice(0, count), ON_A_PAGE);
  return (
    <>
      <Pages eager onTurn={(at) => turn.setValue(at)} style={s.pages}>
        {pages.map((names, page) => (
          <View key={names[0]} style={s.page}>
            {names.map((name, i) => (
              <View key={name} style={s.privilege}>
                <Img src={icons[page * ON_A_PAGE + i]} width={50} height={50} fit="contain" style={s.clear} />
                <Txt size={12} color={colors.white} lines={1}>
                  {name}
                </Txt>
              </View>
            ))}
          </View>
        ))}
      </Pages>
      <View style={[s.track, pages.length > 1 && s.groove]}>
        {pages.length > 1 && (
          <Animated.View
            style={[
              s.thumb,
              { width: w(TRACK / pages.length) },
              { transform: [{ translateX: Animated.multiply(turn, w(TRACK / pages.length)) }] },
            ]}
          />
        )}
      </View>
    </>
  );
}

const TRACK = 50;

const s = sheet({
  whole: { alignItems: 'center' },
  card: {
    width: 315,
    height: 470,
    paddingTop: 30,
    borderRadius: 20,
    alignItems: 'center',
    backgroundColor: colors.dusk,
  },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  rank: { marginTop: 4, marginBottom: 10 },
  unlocked: { marginTop: 8 },
  pages: { width: 290, height: 74, marginTop: 14 },
  page: { flex: 1, flexDirection: 'row', justifyContent: 'center' },
  privilege: { width: 70, alignItems: 'center', gap: 5 },
  track: { width: TRACK, height: 2, marginTop: 8, borderRadius: 1, overflow: 'hidden' },
  groove: { backgroundColor: colors.glass },
  thumb: { height: 2, borderRadius: 1, backgroundColor: GOLD },
  button: { width: 220, height: 44, marginTop: 16, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  close: { marginTop: 14, padding: 8 },
});
