import { Controller } from '#/base/controller';
import type { BadgeType } from '#/control/badge_manager';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import type { ImConversationItemController } from './conversation_item';
import type { MessageController } from './message_controller';
import type { ConversationModel, ImConversationPrivate } from './models';

/**
 * Adds something to the list of conversations: rows of its own, or details about the users in it. `sources.ts` has a line
 * for each, and `list.source(…)` finds it:
 *
 *   export class SystemConversation extends ConversationSource {
 *     override async onLoad() { this.list.put(new ImConversationSystem(await …)); }
 *   }
 *
 * It is made with the list and ends with it.
 */
export abstract class ConversationSource extends Controller {
  /** The types of stored conversations for which `modelOf` makes the rows. Private ones need no source. */
  readonly types: readonly ConversationType[] = [];
  /** The rows that it `owns`, in order. */
  rows: readonly ImConversationItemController[] = [];
  /** Counts the unread messages of `rows`. */
  readonly badge?: BadgeType;

  constructor(readonly list: MessageController) {
    super();
  }

  // Hooks. The list doesn't wait for the first four, and logs their errors.

  /** The list is loaded for the first time. Called again, after a pause, while it gives false: no answer came. */
  onLoad?(): unknown;
  /** Messages were skipped after an absence, and with them what they told. Called again as above. */
  onMessagesSkipped?(): unknown;
  /** A message has come from a user whose conversation isn't shown. */
  onHidden?(): unknown;
  /** Private conversations were added to the list. */
  onPeople?(rows: readonly ImConversationItemController<ImConversationPrivate>[]): unknown;

  /** The row's content for a stored conversation of one of its `types`. */
  modelOf?(conversation: ImConversation): Promise<ConversationModel | undefined>;
  /** True for what belongs into `rows` and not into the main list. */
  owns?(item: ConversationModel): boolean;
  /** Adds a row to the main list whose place doesn't follow from its time. */
  arrange?(rows: readonly ImConversationItemController[]): readonly ImConversationItemController[];
}
