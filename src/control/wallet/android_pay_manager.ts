import { payAction } from '#/api/pay_action';
import { toastFailure } from '#/api/request';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { RoomAgent } from '#/control/room/room_agent';
import { onPaid } from '#/control/wechat/after_wechat';
import { type ProductType, WexlinkManager } from '#/control/wechat/wexlink_manager';
import { Dadavav } from '#/model/dadavav';
import { type AndroidPayModel, WeChatResponseModel } from '#/model/payment';
import { payWithAlipay } from '#/platform/vendor/alipay';
import { wechat } from '#/platform/vendor/wechat';
import { showToastWidget } from '#/utils/toast/toast_util';
import { trackPayment } from './track_payment';

/** Payments with WeChat and Alipay. What follows them is in `onPaid`. */
export const AndroidPayManager = {
  /** Diamonds. Ends when WeChat has the order, or when the user is back from Alipay. */
  async payment({ type, chargeId, manner, onFinished }: AndroidPayModel) {
    trackPayment();
    const answer = await payAction.doCreate(chargeId, manner);
    if (answer.errorCode !== 0) return toastFailure(answer);
    if (type === 'weChat') await payByWechat(answer.json, 'diamond');
    else await payByAlipay(String(answer.data), 'diamond');
    onFinished?.();
  },
};

/** The user's answer comes to `WexlinkManager`, if he gives one. */
async function payByWechat(order: Json, productType: ProductType, bagId = 0) {
  if (!(await wechat.isInstalled())) return showToastWidget('请先安装微信');
  const { partnerid, prepayid, noncestr, timestamp, sign } = WeChatResponseModel.fromJson(order);
  Object.assign(WexlinkManager, { productType, bagId });
  await wechat.pay({
    appId: settings.wechatId,
    partnerId: partnerid ?? '',
    prepayId: prepayid ?? '',
    nonceStr: noncestr ?? '',
    timeStamp: String(timestamp ?? ''),
    sign: sign ?? '',
  });
}

async function payByAlipay(order: string, productType: ProductType) {
  const { resultStatus } = await payWithAlipay(order);
  const isPaid = resultStatus === '9000';
  onPaid(isPaid, productType, 0);
  if (isPaid) await wakeCamera();
}

/** Alipay may have taken the camera from whoever is on the mic. */
async function wakeCamera() {
  const isSeen = RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id)?.cameraStatus === 0;
  const publishing = RoomAgent.getLatestJoinRoom()?.streamAgent.publishing;
  if (!isSeen || !publishing) return;
  await publishing.enableCamera(false);
  await new Promise((done) => setTimeout(done, 300));
  await publishing.enableCamera(true);
}
