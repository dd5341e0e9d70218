import { ChatRelation } from '#/components/chat_relation/chat_relation';
import { ChatUnlocking } from '#/components/chat_relation/unlocking';
import type { ChatController } from './chat_controller';
import type { ChatFeature } from './chat_feature';

/** `half`: a few words to somebody new, over the lower half of a page. */
export type ChatKind = 'full' | 'half';

export type PartType<P extends ChatFeature = ChatFeature> = new (chat: ChatController) => P;

/** What each kind of chat has beside its messages and its composer. */
export const partsOf: Record<ChatKind, readonly PartType[]> = {
  full: [ChatRelation, ChatUnlocking],
  half: [ChatRelation, ChatUnlocking],
};
