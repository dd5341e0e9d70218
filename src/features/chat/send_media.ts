import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import type { PendingSendVoiceMsgEntity } from '#/db/entities';
import { Dadavav } from '#/model/dadavav';
import type { Group } from '#/model/group';
import { ImageMessage } from '#/platform/im/contents';
import type { ImMessage } from '#/platform/im/types';
import { compress, type Picture } from '#/platform/media/pictures';
import { uriOf } from '#/platform/storage/file_uri';
import { ImMessageImage, ImMessageVoice } from './messages';
import { Messenger } from './messenger';
import { sendChecked, showTip } from './send';
import type { Conversation } from './shown_conversations';
import { keepVoice } from './voice/kept_voices';

// Pictures and voices are uploaded first: the server checks them before they are sent.

export const sendPrivateChatImageMessage = (picture: Picture, toUserId: number) =>
  sendPicture(picture, { conversationType: 1, targetId: String(toUserId) }, 'private', { toUserId }, (path) =>
    Messenger.sendPrivateChatImageMessage(path, toUserId),
  );

export const sendGroupChatImageMessage = (picture: Picture, group: Group) =>
  sendPicture(picture, { conversationType: 3, targetId: String(group.gid) }, 'group', { groupId: group.gid }, (path) =>
    Messenger.sendGroupChatImageMessage(path, group),
  );

type Context = Parameters<typeof userAction.doCheckMessage>[3];

async function sendPicture(
  picture: Picture,
  to: Conversation,
  scene: string,
  context: Context,
  send: (path: string) => Promise<ImMessage | null>,
) {
  const isHere = here();
  const smaller = await compress(picture).catch((error) => void Logger.error(`a picture can't be reduced: ${error}`));
  if (!smaller) return showTip(to, '图片压缩出现异常');
  const imageUri = await uploadImageAction.uploadImage(smaller.path);
  Logger.info(`upload img to: ${imageUri}`);
  if (!imageUri.trim()) return showTip(to, '图片上传失败，无法发送消息');
  return sendChecked({
    to,
    isHere,
    check: () => userAction.doCheckMessage('picture', imageUri, scene, context),
    async send() {
      const message = await send(uriOf(smaller.path));
      if (message?.content instanceof ImageMessage) message.content.imageUri = imageUri;
      return message;
    },
    row: (of) => new ImMessageImage(of),
  });
}

/** `remoteUrl`: the address of the uploaded recording. `isHere`: whether the user is still on the page where it was sent. */
export function sendPrivateVoiceMessage(recorded: PendingSendVoiceMsgEntity, remoteUrl: string, isHere: () => boolean) {
  const { targetId: toUserId = 0 } = recorded;
  return sendChecked({
    to: { conversationType: 1, targetId: String(toUserId) },
    isHere,
    check: () => userAction.doCheckMessage('voice', remoteUrl, 'private', { toUserId }),
    send: () => withFile(recorded, Messenger.sendPrivateVoiceMessage(recorded, remoteUrl)),
    row: (of) => new ImMessageVoice(of),
  });
}

export function sendGroupVoiceMessage(recorded: PendingSendVoiceMsgEntity, remoteUrl: string, isHere: () => boolean) {
  const { targetId: groupId = 0 } = recorded;
  return sendChecked({
    to: { conversationType: 3, targetId: String(groupId) },
    isHere,
    check: () => userAction.doCheckMessage('voice', remoteUrl, 'group', { groupId }),
    send: () => withFile(recorded, Messenger.sendGroupVoiceMessage(recorded, remoteUrl)),
    row: (of) => new ImMessageVoice(of),
  });
}

/** Stores where the recording is before the chat shows its message: the row would download it otherwise. */
async function withFile({ localPath }: PendingSendVoiceMsgEntity, sending: Promise<ImMessage | null>) {
  const rcMsg = await sending;
  const sender = Dadavav.instance.currentLogonUser;
  if (rcMsg && sender) await keepVoice(new ImMessageVoice({ sender, rcMsg }), { localPath });
  return rcMsg;
}
