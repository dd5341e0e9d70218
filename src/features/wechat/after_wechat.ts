import { activityAction } from '#/api/activity_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { int } from '#/base/record';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { showFirstPaySuccessDialog } from '#/features/wallet/charge_prompts';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { WechatAnswer } from '#/platform/vendor/wechat';
import { attempt } from '#/utils/attempt';
import { isHomeOpen } from '#/utils/from_page_manager';
import { daysSince } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ProductType, Share, SharePurpose } from './wexlink_manager';

declare module '#/base/events' {
  interface AppEvents {
    /** The user is back from sharing, or has cancelled it. */
    wechat_share_returned: undefined;
    /** The user has shared a match of a web page. */
    match_shared: undefined;
    /** The number of diamonds in a red envelope. */
    share_for_red_envelope_result: number;
    // Something is paid: diamonds or a first gift bag, nobility, a matchmaker's VIP, a card for the mic.
    morva_pay_callback: undefined;
    pay_noble_success: undefined;
    refresh_private_data: undefined;
    live_card_pay_callback: undefined;
    /** The pendants may have changed. */
    update_guanjian: string;
  }
}

type ShareAnswer = Extract<WechatAnswer, { kind: 'share' }>;

/** The user is back from sharing. `share`: what was shared, if that leads to anything. */
export function onShared({ type, errCode, errStr }: ShareAnswer, share?: Share) {
  Logger.info(`wexlink resp, response.type: ${type}, response.errCode: ${errCode}, response.errStr: ${errStr}`);
  if (errCode === 0 && share) void attempt('after a share', () => sharingEnds[share.purpose](share));
  emiter.emit('wechat_share_returned');
}

const sharingEnds: Record<SharePurpose, (share: Share) => unknown> = {
  async dailyReward(share) {
    const answer = await activityAction.doDailyShare(placeOf(share));
    if (answer.errorCode === 0 && answer.errorMsg) showToastWidget(answer.errorMsg); // it names the reward
  },
  webPage: () => emiter.emit('match_shared'),
  async redEnvelope(share) {
    const answer = await activityAction.doDailyShare(placeOf(share), 1);
    const reward = answer.read((data) => int(0).read(data.reward ?? 0));
    if (reward === undefined) return toastFailure(answer); // the user waits for the reward
    emiter.emit('share_for_red_envelope_result', reward);
    const channel = share.scene === 0 ? 'friends' : 'moments';
    maidianApi.upload('share_reward_successful', 'click', { channel, reward: String(reward) });
  },
};

const placeOf = ({ scene }: Share) => (scene === 0 ? 'wechat_friend' : 'wechat_friend_circle');

/** The user is back from paying. */
export function onPaid(isPaid: boolean, productType: ProductType, bagId: number) {
  if (isPaid) {
    purchases[productType]?.(bagId);
    if (isNewMan()) setTimeout(refreshPendants, 2000);
    return;
  }
  if (productType === 'firstPay') {
    const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
    const info = { one_charge_fail_user: isWoman ? 0 : 1, one_charge_fail_gift: bagId };
    maidianApi.upload('one_head_charge_fail', 'click', info);
  }
  showToastWidget('支付失败');
}

/** A VIP membership isn't among them: the server reports its payment in a message. */
const purchases: Partial<Record<ProductType, (bagId: number) => void>> = {
  firstPay(bagId) {
    emiter.emit('refresh_gift_wall');
    emiter.emit('morva_pay_callback');
    if (isHomeOpen()) showFirstPaySuccessDialog(bagId);
  },
  noble() {
    emiter.emit('pay_noble_success');
    showToastWidget('支付成功');
  },
  privateVip: () => emiter.emit('refresh_private_data'),
  diamond() {
    showToastWidget('支付成功');
    emiter.emit('morva_pay_callback');
  },
  liveCard() {
    Logger.info('live card payed');
    emiter.emit('live_card_pay_callback');
  },
};

/** The pendants over the pages change when a man pays in the first days after the registration. */
function isNewMan(): boolean {
  const { gender, registerTime } = Dadavav.instance.currentLogonUser ?? {};
  return gender === Gender.male && !!registerTime && daysSince(registerTime) < 3;
}

async function refreshPendants() {
  await duvArurConfig.getConfig();
  emiter.emit('update_guanjian', '');
}
