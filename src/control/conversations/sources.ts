import type { ConversationSource } from './conversation_source';
import type { MessageController } from './message_controller';

export type SourceType<S extends ConversationSource = ConversationSource> = new (list: MessageController) => S;

/** What stands in the list beside private conversations, or tells more of them. */
export const sources: readonly SourceType[] = [];
