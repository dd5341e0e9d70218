import { dealWithImage } from '#/base/picture_address';
import { record, text } from '#/base/record';
import { CommonActivityDialogUtils } from '#/components/dialog/common_activity_dialog';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { MessageReceiver } from '#/control/message/inbox';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { LASTING } from '#/control/message/receive';
import { trackCommonActivityAlertOpen } from '#/control/track/track_personal';
import { receiveCompanyAction } from '#/features/calls/receive_call_action';
import { receivePrivateCtrl } from '#/features/chat/receive';
import { receiveIntimacyUpgrade } from '#/features/intimacy/receive_intimacy';
import { receiveRoomNews } from '#/features/invitation/receive';
import { followLink } from '#/features/links/follow';
import { handleDeleteRcMessage, handleMatchProcNumChange, handleMatchResult } from '#/features/match/match_results';
import { handleResponseJoinPrivateMsgReceived } from '#/features/private_room/join_private_room';
import { isUserOnLive } from '#/features/room/pre_check';
import { prompt } from '#/features/room/prompt';
import { userCharge } from '#/features/wallet/user_charge';
import { decodeExtraJson } from '#/model/extra_json';
import { fetchPicture } from '#/platform/picture';
import { attempt } from '#/utils/attempt';
import { forSameUser } from '#/utils/same_user';
import { notices } from './notices';
import { onUserDataChanged } from './user_data_changed';

/** The handler of each kind. The others are news of other rooms. */
const handlers: Partial<Record<Kind, (message: PrivateMessageCtrl, isLate: boolean) => unknown>> = {
  ...notices,
  [Kind.responseJoinPrivateRoom]: (message) => isUserOnLive() || handleResponseJoinPrivateMsgReceived(message),
  [Kind.commonActivityAlert]: showActivity,
  [Kind.userDataChanged]: onUserDataChanged,
  [Kind.intimacyUpgrade]: receiveIntimacyUpgrade,
  [Kind.firstChargeSuccess]: () => userCharge.firstChargeSucceed(),
  [Kind.companyRoomAction]: receiveCompanyAction,
  [Kind.matchResult]: handleMatchResult,
  [Kind.matchProcNumChange]: handleMatchProcNumChange,
  [Kind.deleteRcMessage]: handleDeleteRcMessage,
};

/** Kinds that are handled also if they were sent while the user was offline. */
const lasting = [
  ...LASTING,
  Kind.intimacyUpgrade,
  Kind.performCornerTask,
  Kind.femaleGetFreeGift,
  Kind.femaleGetFreeGiftOutDate,
  Kind.getRandomHostRedPacketReward,
  Kind.randomRedPacketNotGetReward,
  Kind.liveRoomCustomMessageTip,
  Kind.companyRoomVideoCallRecord,
];

export const receivePrivateCtrlMsg: MessageReceiver<PrivateMessageCtrl> = async (message, left, hasPackage, isLate) => {
  await Promise.all([
    attempt('private message', () => handlePrivateCtrl(message, isLate)),
    attempt('row of a private message', () => receivePrivateCtrl(message, left, hasPackage, isLate)),
  ]);
};

function handlePrivateCtrl(message: PrivateMessageCtrl, isLate: boolean) {
  const handle = handlers[message.ctrlType];
  if (!handle) return receiveRoomNews(message, isLate);
  if (!isLate || lasting.includes(message.ctrlType)) return handle(message, isLate);
}

class Activity extends record({ activityImgUrl: text(''), jumpUri: text('') }) {}

async function showActivity(message: PrivateMessageCtrl) {
  const { activityImgUrl: imageUrl, jumpUri } = Activity.fromJson(decodeExtraJson(message.extra));
  const activity = { imageUrl, jumpUri, openLink: followLink };
  if (!imageUrl) return;
  trackCommonActivityAlertOpen(activity);
  if (await forSameUser(fetchPicture(dealWithImage(imageUrl))))
    prompt(() => CommonActivityDialogUtils.showCommonActivityDialog(activity));
}
