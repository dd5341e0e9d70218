/*
 * Takes each message about a call to the place that handles it, then tracks it. A message from the
 * time offline goes through catchUp, a fresh one through react, which tries the room shared with
 * the sender, a new call, a starting room and last the current call. For a call that was cancelled
 * or timed out, react also tells the user what was missed, using the set of callers that
 * receiveCall fills.
 */
import { BadgeManager } from '#/control/badge_manager';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { trackRoomCompanyActionCtrlMsgReceived } from '#/control/track/track_calls';
import { RoomAgent } from '#/features/room/room_agent';
import { CompanyActionOpType as Action, LiveCompanyRoomActionModel } from '#/model/call_room';
import { decodeExtraJson } from '#/model/extra_json';
import type { UserInfo } from '#/model/user';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { maxLength } from '#/utils/common_util';
import { followPartner } from './awaited_partners';
import { CompanyCall } from './call';
import { showCallCancelled } from './call_cancelled';
import { callers, lookForCall, receiveCall } from './look_for_call';

/** Milliseconds until the banner of the call has gone. */
const AFTER_BANNER = 300;
/**
 * The caller's id is appended: for user 5 the link ends in target_id=5.
 */
const CHAT = 'quelvar://com.tesmar.morva/im_screen?target_id=';

/** Handles a message about a call. `isLate`: it was sent while the app was offline. */
export async function receiveCompanyAction({ sender, extra }: PrivateMessageCtrl, isLate: boolean) {
  const action = LiveCompanyRoomActionModel.fromJson(decodeExtraJson(extra));
  const { actionType, companyRecordId, roomInfo } = action;
  // Such a message is neither handled nor tracked.
  if (actionType === Action.None) return;
  await (isLate ? catchUp(action, sender) : react(action, sender));
  trackRoomCompanyActionCtrlMsgReceived({
    sender_id: sender.id,
    action_type: actionType,
    room_id: roomInfo?.roomId ?? '',
    live_id: roomInfo?.liveId ?? '',
    owner_id: roomInfo?.creatorId ?? 0,
    company_record_id: companyRecordId,
    offline: isLate,
  });
}

/** The call may be over by now, so the server is asked before it rings. */
async function catchUp(action: LiveCompanyRoomActionModel, sender: UserInfo) {
  // Only the kind of message matters here: lookForCall takes the caller and the id from the
  // server's answer.
  if (action.actionType === Action.CompanyActionCall) await lookForCall();
  else await CompanyCall.current?.hear(action, sender.id);
}

const isGivenUp = ({ actionType }: LiveCompanyRoomActionModel) =>
  [Action.CompanyActionCancel, Action.CompanyConversationTimeOut].includes(actionType);
const isTimeOut = ({ actionType }: LiveCompanyRoomActionModel) => actionType === Action.CompanyConversationTimeOut;

async function react(action: LiveCompanyRoomActionModel, sender: UserInfo) {
  const { actionType, companyRecordId } = action;
  // The partner of the current call may call again, also while the room for two is still opening.
  const isCallAgain = [Action.CompanyActionCall, Action.CompanyConversationStart].includes(actionType);
  // The empty object lets the destructuring work when there is no room; `resume` is then undefined
  // and the next check fails.
  const { resume } = (isCallAgain ? RoomAgent.getLatestRegisterRoom() : RoomAgent.getLatestJoinRoom()) ?? {};
  // Must come before the checks below: otherwise a partner who calls again would be treated as a
  // new caller.
  if (resume?.isPartner(sender.id)) return resume.handleCompanyRoomActionCtrlMsgReceived(action, sender.id);
  if (actionType === Action.CompanyActionCall) return receiveCall(sender, companyRecordId);
  if (actionType === Action.CompanyConversationStart) return followPartner(sender.id, action);

  // Held in a variable, because hear may finish the call, and the code below still has to ask this
  // very call whether it is closed.
  const call = CompanyCall.current;
  await call?.hear(action, sender.id);
  // `delete` tests and forgets in one step. A repeated cancellation finds the id gone and stops
  // here, so the user is told once; so does a timeout of the user's own call to someone who never
  // called.
  if (!isGivenUp(action) || !callers.delete(sender.id)) return;
  tellOfMissedCall(sender, action);
  // The badge and the banner are for a cancelled call that has closed here. After a timeout, or if
  // the user was busy and no call rang, the notification is all.
  if (isTimeOut(action) || !call?.closed) return;
  BadgeManager.instance.setBadgeCount('companyCallHistoryUnread', 1);
  setTimeout(() => showCallCancelled(sender), AFTER_BANNER);
}

/** Shows a notification. */
function tellOfMissedCall({ id: uid, nick, portrait: icon }: UserInfo, action: LiveCompanyRoomActionModel) {
  const desc = `${maxLength(nick, 4)}${isTimeOut(action) ? '的视频通话超时未接听' : '已取消视频通话'}`;
  LocalNotification.sendNotificationWithMain({ uid, icon, title: '温馨提示', desc, deeplink: CHAT + uid });
}
