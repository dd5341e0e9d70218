import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';
import type { ChatController } from '#/features/chat/chat_controller';
import { ownMessageCount } from '#/features/chat/own_words';
import { Dadavav } from '#/model/dadavav';

/** So much can be said to a stranger without a portrait. */
const MOST = 9;

/** True where he has to show a portrait before he says more: he has been told. */
export function introducerUploadAvatar(chat: ChatController): boolean {
  const me = Dadavav.instance.currentLogonUser;
  const isFaceless = me?.defaultPortrait === 1 || !!me?.isAvatarInReview;
  return isFaceless && ownMessageCount(chat) >= MOST && !interruptActionWithoutPortrait('上传头像才可以发送消息');
}
