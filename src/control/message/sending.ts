import { Logger } from '#/base/logger';
import { withQuery } from '#/base/query';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { PendingSendVoiceMsgEntity } from '#/db/entities';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import type { Group } from '#/model/group';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { ImageMessage, TextMessage } from '#/platform/im/contents';
import type { ConversationType, ImContent, ImMessage, ImPushConfig, ImSender, SendOptions } from '#/platform/im/types';
import {
  decodeCustomMessageContent,
  QvFollowMessage,
  QvGroupCtrlMessagePersistedCounted,
  QvLikeMessage,
  QvPrivateCtrlMessage,
  QvPrivateCtrlMessagePersistedCounted,
  type QvRoomCtrlMessage,
  QvVoiceMessage,
} from './contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType, RoomMessageCtrlType } from './ctrl_types';
import { privateRoomRequests } from './private_room_requests';
import { post } from './resending';
import { compositeRCSender } from './sender';

/** What the receiver's phone shows while the app is away. */
interface Push {
  /** The sender's name unless told otherwise. */
  title?: string;
  content?: string;
  /** The link that a tap on it opens; see `linkTo`. */
  data?: string;
  /** Shown even while pushes of messages are switched off. */
  forceCarryPush?: boolean;
}

const PUSHED = { push_type: 'tesmar_im_screen' };

/** The push data that opens a page of the app. */
export const linkTo = (page: string, query: Json) =>
  JSON.stringify({ data: withQuery(`quelvar://com.tesmar.morva/${page}`, query) });

/** What the user says, with a link to the chat with him. */
const said = (text: string, query: Json = PUSHED): Push => {
  const { id, nick } = Dadavav.instance.currentLogonUser ?? {};
  return { content: `${nick}:${text}`, data: linkTo('im_screen', { target_id: id, ...query }) };
};

// All give the record of the message at once, and null where nobody is logged in. What becomes of the message is told
// through the slots of `Inbox`.

export function sendPrivateChatTextMessage(
  text: string,
  target: number,
  {
    extra = {},
    mdToken = '',
    forceCarryPush = false,
  }: { extra?: Json; mdToken?: string; forceCarryPush?: boolean } = {},
) {
  Logger.info(`start send private chat text msg, target user id: ${target},${text.length} characters`);
  const content = Object.assign(new TextMessage(text), { extra: JSON.stringify({ ...extra, md_token: mdToken }) });
  return send(1, target, content, { ...said(text), forceCarryPush });
}

export function sendPrivateChatImageMessage(localPath: string, target: number) {
  Logger.info(`start send private chat img msg, target user id: ${target},path: ${localPath}`);
  const content = Object.assign(new ImageMessage(), { localPath, extra: JSON.stringify({ md_token: '' }) });
  return send(1, target, content, said('图片'));
}

export function sendPrivateVoiceMessage(recorded: PendingSendVoiceMsgEntity, remoteUrl: string) {
  const { targetId, duration, md5, mdToken } = recorded;
  Logger.info(`start send private chat voice msg, target user id: ${targetId},url: ${remoteUrl}`);
  const extra = JSON.stringify({ md_token: mdToken ?? '' });
  const push = { ...said('[语音]'), forceCarryPush: true };
  return send(1, targetId, new QvVoiceMessage({ remoteUrl, duration, md5, extra }), push);
}

export function sendPrivateLikeMessage(text: string, target: number, mdToken: string) {
  Logger.info(`start send private like msg, target user id: ${target},${text.length} characters`);
  const extra = JSON.stringify({ packet_flag: 0, scene_type: 2, md_token: mdToken, manual: 1 });
  return send(1, target, new QvLikeMessage({ content: text, extra }), said(text, {}));
}

export function sendPrivateFollowMessage(target: number) {
  const text = '我刚刚关注了你，让我们开始聊天吧~';
  Logger.info(`start send private follow msg, target user id: ${target},${text.length} characters`);
  const extra = JSON.stringify({ md_token: '', manual: 0 });
  return send(1, target, new QvFollowMessage({ content: text, extra }), said(text, {}));
}

export function sendPrivateCtrlMessage(ctrl: PrivateMessageCtrlType, { id }: UserInfo, extra: string) {
  Logger.info(`start send private ctrl msg, target user id: ${id},ctrlType: ${PrivateMessageCtrlType[ctrl]}`);
  return send(1, id, new QvPrivateCtrlMessage({ ctrl, target: String(id), extra }));
}

export function sendPrivatePersistedCountedCtrlMessage(
  ctrl: PrivateMessageCtrlType,
  { id }: UserInfo,
  extra: string,
  push: Omit<Push, 'title'> = {},
) {
  Logger.info(`start send private ctrlPC msg, target user id: ${id},ctrlType: ${PrivateMessageCtrlType[ctrl]}`);
  return send(1, id, new QvPrivateCtrlMessagePersistedCounted({ ctrl, target: String(id), extra }), push);
}

/** Asks the host of a private room for the mic. */
export async function sendRequestToJoinRoomPrivateCtrlMsg(
  room: RoomInfo,
  jumpSource: string,
  inviteSource?: string,
  { convertPrivate = false } = {},
) {
  room.creator ??= await UserCacheManager.instance.loadUserInfo(room.owner, { source: 'request_join_private_room' });
  if (!room.creator) {
    Logger.error('room creator is null, cannot send private msg');
    return null;
  }
  const requestTime = Date.now();
  privateRoomRequests.add(room.roomId ?? '', room.creator.id);
  const extra = {
    ...placeOf(room),
    jump_source: jumpSource,
    request_time: requestTime,
    convert_private: convertPrivate ? 1 : 0,
    request_msg_version: 1,
    invite_source: inviteSource || undefined,
  };
  return sendPrivateCtrlMessage(PrivateMessageCtrlType.requestJoinPrivateRoom, room.creator, JSON.stringify(extra));
}

interface Request {
  jumpSource: string;
  /** In milliseconds, as the guest told it. */
  requestTime: number;
  convertPrivate: boolean;
  inviteSource?: string;
}

/** The host's answer to it. */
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

export function sendGroupChatTextMessage(text: string, { gid, gname, owner }: Group) {
  Logger.info(`start send group chat text msg, groupId: ${gid},${text.length} characters`);
  const data = linkTo('group_screen', { group_id: gid, owner_id: owner?.uid, group_name: gname, ...PUSHED });
  return send(3, gid, new TextMessage(text), { ...said(text), title: gname, data });
}

export function sendGroupChatImageMessage(localPath: string, { gid }: Group) {
  Logger.info(`start send group chat img msg, groupId: ${gid},path: ${localPath}`);
  return send(3, gid, Object.assign(new ImageMessage(), { localPath }));
}

export function sendGroupVoiceMessage({ targetId, duration, md5 }: PendingSendVoiceMsgEntity, remoteUrl: string) {
  Logger.info(`start send group voice msg, groupId: ${targetId},url: ${remoteUrl}`);
  return send(3, targetId, new QvVoiceMessage({ remoteUrl, duration, md5 }));
}

export function sendGroupPersistedCountedCtrlMessage(
  ctrl: GroupMessageCtrlType,
  target: string,
  { gid }: Group,
  extra?: string,
) {
  const type = GroupMessageCtrlType[ctrl];
  Logger.info(`start send group ctrlPC msg, groupId: ${gid},targetId: ${target}, ctrlType: ${type}`);
  const normal = JSON.stringify(decodeExtraJson(extra));
  return send(3, gid, new QvGroupCtrlMessagePersistedCounted({ ctrl, target, extra: normal }));
}

export function sendRoomChatTextMessage(roomId: string, content: TextMessage) {
  Logger.info(`start send room chat text msg, room id: ${roomId},${content.content.length} characters`);
  return send(4, roomId, content);
}

export function sendRoomCtrlMessage(roomId: string, content: QvRoomCtrlMessage) {
  const type = RoomMessageCtrlType[content.ctrl ?? -1] ?? null;
  Logger.info(`start send room ctrl msg, room id: ${roomId},ctrlType: ${type}`);
  return send(4, roomId, content);
}

/** Says in the chat room of a club what was said in the club. */
export async function sendCornerChatRoomMessage(roomId: string | undefined, message: ImMessage) {
  const content = message.content ?? decodeCustomMessageContent(message.objectName, message.originContentMap);
  if (roomId && content) return send(4, roomId, content);
  Logger.error(`send corner chat room msg ${message.objectName} to ${roomId}, skip it.`);
  return null;
}

/** Without a `push` the receivers' phones stay silent. */
async function send(type: ConversationType, target: number | string | undefined, content: ImContent, push?: Push) {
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
