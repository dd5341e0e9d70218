import { forgetAllUnsent } from '#/features/chat/unsent_pictures';
import { forgetUnsentVoices } from '#/features/chat/voice/kept_voices';
import { imClient } from '#/platform/im/im_client';
import type { ImConversation } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';

/** Deletes a conversation and its messages from this phone. */
export async function clearConversation(conversation: ImConversation) {
  const { conversationType, targetId } = conversation;
  await attempt('deleting a conversation', () => imClient.removeConversation(conversationType, targetId));
  await attempt('deleting messages', () => imClient.deleteMessages(conversationType, targetId));
  await attempt('deleting unsent pictures', () => forgetAllUnsent(conversation));
  await attempt('deleting unsent voices', () => forgetUnsentVoices(conversation));
}
