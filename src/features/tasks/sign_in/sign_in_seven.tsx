import { useState } from 'react';
import { View } from 'react-native';
import { TaskAction } from '#/api/task_center_action';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import type { SignInTaskDataModel } from '#/model/sign_in';
import { saveSignData, saveSignInGetReward } from '#/utils/prefs/sign_in';
import { showToastWidget } from '#/utils/toast/toast_util';

/** `onDone` is called when the reward was given, or the renewal ordered. */
export const claimReward = new Act(async (data: SignInTaskDataModel, isAutoRenew: boolean, onDone: () => void) => {
  const { vipReward } = data;
  if (isAutoRenew && vipReward?.autoRenewStatus !== 1) {
    const { chargeId } = vipReward?.prepayParams ?? {};
    if (!chargeId) return showToastWidget('暂时无法开通自动续费，请稍后再试');
    if (await AndroidPayManager.vipAutoDeDuct(chargeId)) onDone();
    return;
  }
  if (!(await TaskAction.signInReward(isAutoRenew))) return;
  showToastWidget(`签到成功，获得${isAutoRenew ? 7 : 3}天VIP`);
  saveSignInGetReward();
  onDone();
});

/** The reward for seven days in a row: three days of membership, or seven with automatic renewal. */
export function SignInSuccessVipPage({ data }: { data: SignInTaskDataModel }) {
  const route = useRoute();
  const [isAutoRenew, setAutoRenew] = useState(true);
  const close = () => void nav.remove(route);
  const claim = () => claimReward.run(data, isAutoRenew, close);
  const putOff = async () => {
    saveSignData();
    const title = '您要稍后再领奖励吗？可在系统消息处领取';
    const isClaimed = await showConfirmDialog({ title, confirmText: '领取奖励', cancelText: '稍后再领' });
    if (isClaimed === undefined) return;
    close();
    if (isClaimed) void claim();
  };
  return (
    <Card width={315}>
      <Gradient direction="down" colors={gradients.dawn} style={s.light} />
      <View style={s.content}>
        <Txt size={20} weight={600} color={colors.ink}>
          签到成功
        </Txt>
        <Txt size={14} color={colors.muted} style={s.below}>
          已连续签到7天，获得终极大奖
        </Txt>
        <Img src={data.signTask?.at(-1)?.iconLarge} width={120} height={120} fit="contain" style={s.prize} />
        <Offer isAutoRenew={isAutoRenew} />
        <Tap role="checkbox" aria-checked={isAutoRenew} onPress={() => setAutoRenew(!isAutoRenew)} style={s.renewal}>
          <Img
            src={`images/sign_in_vip_${isAutoRenew ? 'select' : 'normal'}.png`}
            width={20}
            height={20}
            style={s.clear}
          />
          <Txt size={16} color={colors.ink}>
            {isAutoRenew ? '开通自动续费' : '开通自动续费 (可随时取消)'}
          </Txt>
        </Tap>
        <JhButton text="领取奖励" act={claimReward} onPressed={claim} width={260} />
        <Tap guard role="link" onPress={() => nav.push('/recharge_terms')} style={s.terms}>
          <Txt size={12} color={colors.faint}>
            成为会员即表示同意<Txt color={colors.amber}>《同城暖柚增值服务协议》</Txt>
          </Txt>
        </Tap>
      </View>
      <Tap guard role="button" aria-label="关闭" onPress={putOff} style={s.close}>
        <CloseMark />
      </Tap>
    </Card>
  );
}

const Offer = ({ isAutoRenew }: { isAutoRenew: boolean }) => (
  <View style={s.offer}>
    <Txt size={18} color={isAutoRenew ? colors.ink : colors.faint}>
      {isAutoRenew ? '恭喜获得' : '恭喜获得 3天vip'}
      {isAutoRenew && (
        <Txt weight={600} color={RED}>
          7天VIP特权
        </Txt>
      )}
    </Txt>
    <Txt size={isAutoRenew ? 14 : 15} color={isAutoRenew ? colors.faint : colors.ink}>
      {isAutoRenew ? '领取奖励成为尊贵会员' : '勾选开通自动续费额外赠送'}
      {!isAutoRenew && <Txt color={RED}>4天VIP特权</Txt>}
    </Txt>
  </View>
);

const RED = colors.accent;

const s = sheet({
  light: { position: 'absolute', left: 0, right: 0, top: 0, height: 220 },
  clear: { backgroundColor: 'transparent' },
  content: { alignItems: 'center', paddingTop: 24, paddingBottom: 4 },
  below: { marginTop: 6 },
  prize: { marginVertical: 10, backgroundColor: 'transparent' },
  offer: { height: 54, alignItems: 'center', justifyContent: 'space-between' },
  renewal: { height: 52, flexDirection: 'row', alignItems: 'center', gap: 6 },
  terms: { height: 44, justifyContent: 'center' },
  close: {
    position: 'absolute',
    right: 4,
    top: 4,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
