import { SentStatus } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { ChatFeature } from './chat_feature';
import type { ImMessageRow } from './messages';

/** Pictures and voices on their way to the server. They stand in the chat like messages, and can be sent again. */
export class Deliveries extends ChatFeature {
  readonly #ways = new WeakMap<ImMessageRow, () => Promise<boolean>>();

  /** `send` is true once the message itself is out, which has a row of its own. */
  put(row: ImMessageRow, send: () => Promise<boolean>) {
    this.#ways.set(row, send);
    this.chat.messages.put(row);
  }

  /** False for a row that isn't one of them. */
  send(row: ImMessageRow): boolean {
    const way = this.#ways.get(row);
    if (way) void this.#go(row, way);
    return !!way;
  }

  async #go(row: ImMessageRow, way: () => Promise<boolean>) {
    const { messages } = this.chat;
    const { rcMsg } = row;
    if (!rcMsg || rcMsg.sentStatus === SentStatus.Sending) return;
    rcMsg.sentStatus = SentStatus.Sending;
    messages.update();
    let isOut = false;
    await attempt(`sending of a ${row.type}`, async () => {
      isOut = await way();
    });
    rcMsg.sentStatus = SentStatus.Failed;
    if (isOut) messages.takeAway(row);
    else messages.update();
  }
}
