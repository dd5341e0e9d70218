/*
 * Routes private control messages about other rooms to a handler for their kind. Invitations are
 * counted, kept for the home page and then offered to the dialog manager. Reminders that a friend
 * is live become prompt messages for the same manager, provided they are fresh and the user is
 * free to go. The `news` table decides which handler gets a message, and what comes late is
 * dropped unless the user has been waiting for it.
 */
import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { int, member, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { isUserOnLive } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav, isMe } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import { PromptMsgCreateLive, PromptMsgJoinLive, PromptUserRelationship } from '#/model/prompt_msg';
import { RoomInfo } from '#/model/room';
import { UserBase } from '#/model/user_base';
import { attempt } from '#/utils/attempt';
import { getIsShowShieldModal as wantsInvitations } from '#/utils/prefs/login';
import { JoinLiveInvitationDialogManager } from './invitation_dialogs';
import { readInvitationMessage } from './invitation_extra';
import { JoinLiveInvitationManager } from './received_invitations';
import { reportDecision } from './report_decision';

/** Seconds after which reminders of an opened room or a taken seat are dropped. */
const OPENED = 180;
const JOINED = 60;

/** What private control messages tell of other rooms. */
export const receiveRoomNews = (message: PrivateMessageCtrl, isLate = false) =>
  attempt('room news', () => {
    // Kinds that aren't in the table end here, before anything is counted.
    const tell = news[message.ctrlType];
    if (!tell) return;
    const isInvitation = !reminders.includes(message.ctrlType);
    // This comes before the check for lateness, so that late invitations are counted, too.
    if (isInvitation) trackInvitation(message);
    // Of what comes late, only the answer to a request of the user still counts.
    if (!isLate || readInvitationMessage(message)?.isAwaited) return tell(message);
    // Late reminders are dropped without a report, as the statistics follow the decision on
    // invitations only.
    if (isInvitation) reportDecision(message.rcMsg.messageUId, 'offline');
  });

/**
 * Any other kind in `news` is treated as an invitation, so a new kind of reminder has to be added
 * here as well.
 */
const reminders = [Kind.createLiveReminder, Kind.joinLiveReminder];

const news: Partial<Record<Kind, (message: PrivateMessageCtrl) => void>> = {
  // A matchmaker gets no such invitations, neither as a card nor in the list, though they have
  // been counted by now.
  [Kind.inviteJoinLiveRoom]: (message) => Dadavav.instance.isMatchmaker() || receiveInvitation(message),
  [Kind.inviteJoinPrivateRoom]: receivePrivateInvitation,
  [Kind.inviteJoinSevenRoom]: receiveInvitation,
  [Kind.inviteJoinVoiceRoom]: receiveInvitation,
  [Kind.inviteJoinPrivateVoiceRoom]: receivePrivateInvitation,
  [Kind.createLiveReminder]: (message) => wantsInvitations() && receiveReminder(message),
  [Kind.joinLiveReminder]: receiveReminder,
};

class Invited extends record({
  roomId: text(''),
  liveId: text(''),
  roomType: text(''),
  source: text('active'),
  maleGuestId: int(0),
  femaleGuestId: int(0),
}) {}

/** Counts what arrives, whether or not it is shown. */
function trackInvitation({ ctrlType, extra, rcMsg }: PrivateMessageCtrl) {
  if (!extra || ctrlType === Kind.inviteJoinPrivateVoiceRoom || !wantsInvitations()) return;
  const { roomId, liveId, roomType, source, maleGuestId, femaleGuestId } = Invited.fromJson(decodeExtraJson(extra));
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  // What counts is the guest of the other gender. For a man, a `femaleGuestId` of 5 makes the
  // popup 'double' and 0 makes it 'alone', unless it is shown on top. A user of unknown gender is
  // handled like a woman.
  const hasGuest = (isMan ? femaleGuestId : maleGuestId) > 0;
  const isOnTop = JoinLiveInvitationDialogManager.instance.shouldShowInvitationDialogInTopAlertStyle();
  maidianApi.upload('receive_rc_invite', 'action', {
    room_id: roomId,
    live_id: liveId,
    room_type: roomType,
    invite_type: source,
    popup_type: isOnTop ? 'top' : hasGuest ? 'double' : 'alone',
    rc_msg_id: rcMsg.messageUId,
  });
}

/** Invitations are kept for the list of the home page even if they aren't shown. */
function receiveInvitation(message: PrivateMessageCtrl) {
  // This stands before the list, so nothing is kept either while invitations are unwanted.
  if (!wantsInvitations()) return Logger.info('the user wants no invitations now');
  if (isMe(message.sender.id)) return reportDecision(message.rcMsg.messageUId, 'same_user');
  // Keeping comes first, so the entry is there whatever the dialog manager decides.
  JoinLiveInvitationManager.instance.handleJoinLiveInvitationReceived(message);
  JoinLiveInvitationDialogManager.instance.handleInvitation(message);
}

/** The card tells the price. */
async function receivePrivateInvitation(message: PrivateMessageCtrl) {
  // The card reads the price while it renders and can't wait for it, so the configuration has to
  // be there before. The checks in receiveInvitation run after this wait and go by what holds
  // then.
  await DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig();
  receiveInvitation(message);
}

class Reminder extends record({
  roomId: text(''),
  roomName: text(),
  liveId: text(),
  roomType: text(),
  creatorId: int(0),
  activeUserTag: text(''),
  promptTitle: text(''),
  createTime: int(0),
  joinTime: int(0),
  relationship: member(PromptUserRelationship),
}) {}

/** A friend has opened a room, or taken a seat in another one. */
function receiveReminder({ ctrlType, sender, extra }: PrivateMessageCtrl) {
  if (isMe(sender.id) || Dadavav.instance.isAdminUser()) return;
  const { roomId, roomName, liveId, roomType, activeUserTag, promptTitle, relationship, ...told } = Reminder.fromJson(
    decodeExtraJson(extra),
  );
  const hasOpened = ctrlType === Kind.createLiveReminder;
  const [time, longest] = hasOpened ? [told.createTime, OPENED] : [told.joinTime, JOINED];
  // Measured by the server's clock, in seconds. A room opened 179 seconds ago is still news and
  // one of 180 isn't; for a taken seat the limit is 60. A message without its time counts from 0
  // and is thus far too old.
  const age = Dadavav.instance.getServerTimestampInSeconds() - time;
  if (!roomId || age >= longest) return;
  // Whoever sends the news of an opened room is its creator. A friend who took a seat is only a
  // guest, so the owner is given by the id in the message.
  const host = hasOpened ? { creator: sender } : { owner: told.creatorId };
  const room = new RoomInfo({ roomId, roomName, liveId, roomType, ...host });
  if (room.kind.isPrivate && isProfitHidden()) return;
  // There is nothing to offer to a user who is on live, or whose RoomAgent has this room
  // registered already.
  if (isUserOnLive() || RoomAgent.checkRoomRegistered(roomId)) return;
  const Prompt = hasOpened ? PromptMsgCreateLive : PromptMsgJoinLive;
  const about = { user: UserBase.fromUser(sender), relationship, activeUserTag, promptTitle, room };
  JoinLiveInvitationDialogManager.instance.handlePromptMsgReceived(new Prompt(about));
}
