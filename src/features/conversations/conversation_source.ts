import { Controller } from '#/base/controller';
import type { BadgeType } from '#/control/badge_manager';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import type { ImConversationItemController } from './conversation_item';
import type { MessageController } from './message_controller';
import type { ConversationModel, ImConversationPrivate } from './models';

/**
 * Brings something into the list of conversations: rows of its own, or more about the people in it. `sources.ts` has a line
 * for each, and `list.source(…)` finds it:
 *
 *   export class SystemConversation extends ConversationSource {
 *     override async onLoad() { this.list.put(new ImConversationSystem(await …)); }
 *   }
 *
 * It is made with the list and ends with it.
 */
export abstract class ConversationSource extends Controller {
  /** Conversations of the message service that are this source's, beside private ones. */
  readonly types: readonly ConversationType[] = [];
  /** Of a list that it keeps for itself: see `owns`. */
  rows: readonly ImConversationItemController[] = [];
  /** What is unread there counts here. */
  readonly badge?: BadgeType;

  constructor(readonly list: MessageController) {
    super();
  }

  // Hooks. What one of them throws costs only itself, and nobody waits for it.

  /** The list begins anew. False where the server hasn't told: it is asked until it has. */
  onLoad?(): unknown;
  /** More has happened than it was told of: the user was away. False as above. */
  onMessagesSkipped?(): unknown;
  /** Somebody has written who has no place in it yet. */
  onHidden?(): unknown;
  /** More people stand in it now. */
  onPeople?(rows: readonly ImConversationItemController<ImConversationPrivate>[]): unknown;

  /** What to show of a conversation of one of its `types`. */
  modelOf?(conversation: ImConversation): Promise<ConversationModel | undefined>;
  /** True: it stands in `rows`, and not in the main list. */
  owns?(item: ConversationModel): boolean;
  /** Puts something into the main list whose place doesn't go by the time. */
  arrange?(rows: readonly ImConversationItemController[]): readonly ImConversationItemController[];
}
