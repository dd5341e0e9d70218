import { Logger } from '#/base/logger';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import type { TextMessage } from '#/platform/im/contents';
import type { ConversationType, ImContent, ImMessage, ImPushConfig, ImSender, SendOptions } from '#/platform/im/types';
import { decodeCustomMessageContent, QvPrivateCtrlMessage, type QvRoomCtrlMessage } from './contents';
import { PrivateMessageCtrlType, RoomMessageCtrlType } from './ctrl_types';
import { privateRoomRequests } from './private_room_requests';
import { post } from './resending';
import { compositeRCSender } from './sender';

/** What the receiver's phone shows while the app is away. */
export interface Push {
  /** The sender's name unless told otherwise. */
  title?: string;
  content?: string;
  /** The link that a tap on it opens. */
  data?: string;
  /** Shown even while pushes of messages are switched off. */
  forceCarryPush?: boolean;
}

// All sends return the record of the message at once, or null if no user is logged in. The result of sending is reported to
// the slots of `Inbox`.

export function sendPrivateCtrlMessage(ctrl: PrivateMessageCtrlType, { id }: Pick<UserInfo, 'id'>, extra: string) {
  Logger.info(`start send private ctrl msg, target user id: ${id},ctrlType: ${PrivateMessageCtrlType[ctrl]}`);
  return send(1, id, new QvPrivateCtrlMessage({ ctrl, target: String(id), extra }));
}

/** Asks the host of a private room for the mic. */
export async function sendRequestToJoinRoomPrivateCtrlMsg(
  room: RoomInfo,
  jumpSource: string,
  inviteSource?: string,
  { convertPrivate = false } = {},
) {
  const host = room.creatorId;
  const requestTime = Date.now();
  privateRoomRequests.add(room.roomId ?? '', host);
  const extra = {
    ...placeOf(room),
    jump_source: jumpSource,
    request_time: requestTime,
    convert_private: convertPrivate ? 1 : 0,
    request_msg_version: 1,
    invite_source: inviteSource || undefined,
  };
  return sendPrivateCtrlMessage(PrivateMessageCtrlType.requestJoinPrivateRoom, { id: host }, JSON.stringify(extra));
}

interface Request {
  jumpSource: string;
  /** In milliseconds, by the guest's clock. */
  requestTime: number;
  convertPrivate: boolean;
  inviteSource?: string;
}

/** The host's answer to such a request. */
export function sendResponseToJoinRoomPrivateCtrlMsg(
  guest: UserInfo,
  room: RoomInfo,
  responseCode: number,
  { jumpSource, requestTime, convertPrivate, inviteSource }: Request,
) {
  const extra = {
    ...placeOf(room),
    response_code: responseCode,
    jump_source: jumpSource,
    request_time: requestTime,
    convert_private: convertPrivate ? 1 : 0,
    invite_source: inviteSource || undefined,
    response_msg_version: 1,
  };
  return sendPrivateCtrlMessage(PrivateMessageCtrlType.responseJoinPrivateRoom, guest, JSON.stringify(extra));
}

const placeOf = ({ roomId, roomName, roomType, liveId }: RoomInfo) => ({
  room_id: roomId ?? null,
  room_name: roomName ?? null,
  room_type: roomType ?? null,
  live_id: liveId ?? null,
});

export function sendRoomChatTextMessage(roomId: string, content: TextMessage) {
  Logger.info(`start send room chat text msg, room id: ${roomId},${content.content.length} characters`);
  return send(4, roomId, content);
}

export function sendRoomCtrlMessage(roomId: string, content: QvRoomCtrlMessage) {
  const type = RoomMessageCtrlType[content.ctrl ?? -1] ?? null;
  Logger.info(`start send room ctrl msg, room id: ${roomId},ctrlType: ${type}`);
  return send(4, roomId, content);
}

/** Repeats a message of a club's chat in the chat room of the club. */
export async function sendCornerChatRoomMessage(roomId: string | undefined, message: ImMessage) {
  const content = message.content ?? decodeCustomMessageContent(message.objectName, message.originContentMap);
  if (roomId && content) return send(4, roomId, content);
  Logger.error(`send corner chat room msg ${message.objectName} to ${roomId}, skip it.`);
  return null;
}

/** Without a `push` the receivers get no notification. */
export async function send(
  type: ConversationType,
  target: number | string | undefined,
  content: ImContent,
  push?: Push,
) {
  const sender = compositeRCSender(Dadavav.instance.currentLogonUser);
  if (!sender || !target) return null;
  content.sendUserInfo = sender;
  if ('sendTimestamp' in content) content.sendTimestamp = Dadavav.instance.getServerTimestampInMilliseconds();
  const groupId = type === 3 ? String(target) : undefined;
  const options = push ? pushed(push, sender, groupId) : { disableNotification: type !== 4 };
  return post(type, String(target), content, options);
}

const NO_PUSH: Push = { title: '' };

function pushed(push: Push, sender: ImSender, groupId?: string): SendOptions {
  const isOff = DorvZTConfigManager.instance.imPushTurnOff && !push.forceCarryPush;
  const { title = sender.name, content = '', data = '' } = isOff ? NO_PUSH : push;
  const texts = { pushContent: content, pushData: data };
  const pushConfig = { pushTitle: title, ...texts, ...channelsOf(sender, groupId) };
  return { ...texts, disableNotification: isOff, pushConfig };
}

/** Names that the notification settings of phones and their makers know. */
const channelsOf = ({ userId }: ImSender, groupId?: string): ImPushConfig =>
  groupId
    ? {
        iOSConfig: { threadId: 'QVGroupMsg', apnsCollapseId: groupId },
        androidConfig: {
          channelIdHW: 'QvDefaultChannelId',
          channelIdMi: 'QvDefaultChannelId',
          channelIdOPPO: 'QvDefaultChannelId',
          typeVivo: '0',
        },
      }
    : {
        iOSConfig: { threadId: 'QVPrivateMsg', apnsCollapseId: userId },
        androidConfig: {
          channelIdHW: 'QVPrivateMsg',
          channelIdMi: 'high_system',
          channelIdOPPO: 'QVPrivateMsg',
          typeVivo: '1',
        },
      };
