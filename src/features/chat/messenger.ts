import { Logger } from '#/base/logger';
import { withQuery } from '#/base/query';
import type { Json } from '#/base/record';
import {
  QvFollowMessage,
  QvGroupCtrlMessagePersistedCounted,
  QvLikeMessage,
  QvPrivateCtrlMessagePersistedCounted,
  QvVoiceMessage,
} from '#/control/message/contents';
import { GroupMessageCtrlType, PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import { type Push, send } from '#/control/message/sending';
import type { PendingSendVoiceMsgEntity } from '#/db/entities';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { ImageMessage, TextMessage } from '#/platform/im/contents';

/**
 * Hands messages to the message service, without asking the server whether they may be sent and without showing them in
 * the chat. The rest of the app sends with `send.ts`, `send_media.ts` and `send_cards.ts`.
 *
 * @package
 */
export const Messenger = {
  sendPrivateChatTextMessage(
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
  },

  sendPrivateChatImageMessage(localPath: string, target: number) {
    Logger.info(`start send private chat img msg, target user id: ${target},path: ${localPath}`);
    const content = Object.assign(new ImageMessage(), { localPath, extra: JSON.stringify({ md_token: '' }) });
    return send(1, target, content, said('图片'));
  },

  sendPrivateVoiceMessage(recorded: PendingSendVoiceMsgEntity, remoteUrl: string) {
    const { targetId, duration, md5, mdToken } = recorded;
    Logger.info(`start send private chat voice msg, target user id: ${targetId},url: ${remoteUrl}`);
    const extra = JSON.stringify({ md_token: mdToken ?? '' });
    const push = { ...said('[语音]'), forceCarryPush: true };
    return send(1, targetId, new QvVoiceMessage({ remoteUrl, duration, md5, extra }), push);
  },

  sendPrivateLikeMessage(text: string, target: number, mdToken: string) {
    Logger.info(`start send private like msg, target user id: ${target},${text.length} characters`);
    const extra = JSON.stringify({ packet_flag: 0, scene_type: 2, md_token: mdToken, manual: 1 });
    return send(1, target, new QvLikeMessage({ content: text, extra }), said(text, {}));
  },

  sendPrivateFollowMessage(target: number) {
    const text = '我刚刚关注了你，让我们开始聊天吧~';
    Logger.info(`start send private follow msg, target user id: ${target},${text.length} characters`);
    const extra = JSON.stringify({ md_token: '', manual: 0 });
    return send(1, target, new QvFollowMessage({ content: text, extra }), said(text, {}));
  },

  sendPrivatePersistedCountedCtrlMessage(
    ctrl: PrivateMessageCtrlType,
    { id }: UserInfo,
    extra: string,
    push: Omit<Push, 'title'> = {},
  ) {
    Logger.info(`start send private ctrlPC msg, target user id: ${id},ctrlType: ${PrivateMessageCtrlType[ctrl]}`);
    return send(1, id, new QvPrivateCtrlMessagePersistedCounted({ ctrl, target: String(id), extra }), push);
  },

  sendGroupChatTextMessage(text: string, { gid, gname, owner }: Group) {
    Logger.info(`start send group chat text msg, groupId: ${gid},${text.length} characters`);
    const data = linkTo('group_screen', { group_id: gid, owner_id: owner?.uid, group_name: gname, ...PUSHED });
    return send(3, gid, new TextMessage(text), { ...said(text), title: gname, data });
  },

  sendGroupChatImageMessage(localPath: string, { gid }: Group) {
    Logger.info(`start send group chat img msg, groupId: ${gid},path: ${localPath}`);
    return send(3, gid, Object.assign(new ImageMessage(), { localPath }));
  },

  sendGroupVoiceMessage({ targetId, duration, md5 }: PendingSendVoiceMsgEntity, remoteUrl: string) {
    Logger.info(`start send group voice msg, groupId: ${targetId},url: ${remoteUrl}`);
    return send(3, targetId, new QvVoiceMessage({ remoteUrl, duration, md5 }));
  },

  sendGroupPersistedCountedCtrlMessage(ctrl: GroupMessageCtrlType, target: string, { gid }: Group, extra?: string) {
    const type = GroupMessageCtrlType[ctrl];
    Logger.info(`start send group ctrlPC msg, groupId: ${gid},targetId: ${target}, ctrlType: ${type}`);
    const normal = JSON.stringify(decodeExtraJson(extra));
    return send(3, gid, new QvGroupCtrlMessagePersistedCounted({ ctrl, target, extra: normal }));
  },
};

const PUSHED = { push_type: 'tesmar_im_screen' };

/** The push for a message of the user: its text, and a link to the chat. */
function said(text: string, query: Json = PUSHED): Push {
  const { id, nick } = Dadavav.instance.currentLogonUser ?? {};
  return { content: `${nick}:${text}`, data: linkTo('im_screen', { target_id: id, ...query }) };
}

/** The push data that opens a page of the app. */
export const linkTo = (page: string, query: Json) =>
  JSON.stringify({ data: withQuery(`quelvar://com.tesmar.morva/${page}`, query) });
