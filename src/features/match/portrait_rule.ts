import { interruptActionWithoutPortrait } from '#/features/certification/feature_gates';
import type { ChatController } from '#/features/chat/chat_controller';
import { ownMessageCount } from '#/features/chat/own_words';
import { Dadavav } from '#/model/dadavav';

/** Messages that can be sent to a match without an approved portrait. */
const MOST = 9;

/** True if the user has to upload a portrait before sending more. A prompt has said so. */
export function introducerUploadAvatar(chat: ChatController): boolean {
  const me = Dadavav.instance.currentLogonUser;
  const isFaceless = me?.defaultPortrait === 1 || !!me?.isAvatarInReview;
  return isFaceless && ownMessageCount(chat) >= MOST && !interruptActionWithoutPortrait('上传头像才可以发送消息');
}
