import { Controller } from '#/base/controller';
import type { ConversationModel } from './models';

/** A row of the list. It stays the same while its content is replaced. */
export class ImConversationItemController<M extends ConversationModel = ConversationModel> extends Controller {
  constructor(public item: M) {
    super();
  }

  get key() {
    return this.item.key;
  }

  show(item = this.item) {
    this.item = item;
    this.update();
  }
}

/** The higher priority stands first, then the latest. */
export const compareTo = ({ item: a }: ImConversationItemController, { item: b }: ImConversationItemController) =>
  b.priority - a.priority || b.messageSendTime - a.messageSendTime;
