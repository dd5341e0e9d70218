import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { VipPrivilegeAdjustSecondStageTrack } from '#/control/track/track_vip';
import { hostPlatform } from '#/platform/host';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showVipPay } from './vip_pay';

/** By the server's number for the current offer. */
const OFFERS: Record<number, [title: string, subtitle: string, button?: string]> = {
  2: ['限时升级3个月VIP', '还赠送300钻石哦', '续费VIP会员'],
  3: ['限时半价购', '还有更多专属特权等你解锁'],
  4: ['超值会员限时4折购', '还能领取100钻石哦'],
  5: ['特价7日体验VIP', '活动结束还剩12小时，马上尊享多项特权'],
  6: ['特价VIP9.9元购', '限时4小时哦'],
};

const PRIVILEGES = [
  ['解锁访客', '第一时间找到查看你的人', 'visitor'],
  ['喜欢我的人', '直接回复所有喜欢你的人', 'liked_me'],
  ['高级筛选', '专属定制，更快找到心仪的Ta', 'advanced_filter'],
  ['好友上限', '好友上限600人，认识更多人', 'friends_limit'],
] as const;

/** Shows the current offer for VIP and its privileges. */
export async function showBuyVipDialog(stage: number) {
  const offer = OFFERS[stage];
  if (!offer) return;
  const wantsIt = await showQuestion<boolean>(<BuyVipDialogWidget offer={offer} />, { dismissible: true });
  if (!wantsIt) return;
  if (hostPlatform() === 'ios') return showToastWidget('暂不支持该功能，敬请期待');
  VipPrivilegeAdjustSecondStageTrack.trackDialogClick(stage);
  showVipPay(0, 'vip');
}

function BuyVipDialogWidget({ offer: [title, subtitle, button = '开通VIP会员'] }: { offer: (typeof OFFERS)[number] }) {
  const route = useRoute();
  const close = () => {
    maidianApi.upload('clock_involved_close', 'click');
    route.close();
  };
  return (
    <View style={s.all}>
      <Card>
        <Img src="images/personal_buy_vip_dialog_bg.png" width={300} height={118} />
        <View style={s.head}>
          <Txt size={20} weight={700} color={colors.gold}>
            {title}
          </Txt>
          <Txt size={12} color={colors.gold}>
            {subtitle}
          </Txt>
        </View>
        <View style={s.privileges}>
          {PRIVILEGES.map(([name, about, icon]) => (
            <View key={name} style={s.privilege}>
              <View style={s.dot} />
              <View style={s.words}>
                <Txt size={16} weight={600} color={colors.ink}>
                  {name}
                </Txt>
                <Txt size={12} color={colors.faint}>
                  {about}
                </Txt>
              </View>
              <Img src={`images/personal_buy_vip_dialog_${icon}_icon.png`} width={40} height={40} />
            </View>
          ))}
        </View>
        <Tap sinks guard role="button" onPress={() => route.close(true)} style={s.buy}>
          <Gradient colors={gradients.gold} style={s.fill}>
            <Txt size={18} weight={600} color={colors.bronze}>
              {button}
            </Txt>
          </Gradient>
        </Tap>
      </Card>
      <Tap guard role="button" aria-label="关闭" onPress={close} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

const s = sheet({
  all: { alignItems: 'center' },
  head: { position: 'absolute', left: 22, right: 86, top: 0, height: 118, justifyContent: 'center', gap: 8 },
  privileges: { paddingTop: 12, paddingHorizontal: 22 },
  privilege: { flexDirection: 'row', alignItems: 'center', height: 60 },
  dot: { width: 6, height: 6, marginRight: 10, borderRadius: 3, backgroundColor: colors.amber },
  words: { flex: 1, gap: 4 },
  buy: { marginTop: 8, marginBottom: 22, marginHorizontal: 22 },
  fill: { height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  close: { marginTop: 16, padding: 8 },
});
