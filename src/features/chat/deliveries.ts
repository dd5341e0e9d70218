import { SentStatus } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { ChatFeature } from './chat_feature';
import type { ImMessageRow } from './messages';

interface Delivery {
  what: string;
  send: () => Promise<boolean>;
  takeAway: () => void;
}

/** Pictures and voices on their way to the server. They stand in the chat like messages, and can be sent again. */
export class Deliveries extends ChatFeature {
  readonly #all = new Map<ImMessageRow, Delivery>();

  /** `send` is true once the message itself is out. Gives the row of `what`, which may stand there already. */
  put(what: string, row: ImMessageRow, send: Delivery['send']): ImMessageRow {
    const [known] = [...this.#all].find(([, delivery]) => delivery.what === what) ?? [];
    if (!known) this.#all.set(row, { what, send, takeAway: this.chat.messages.expect(row) });
    return known ?? row;
  }

  /** The message itself is out. */
  arrived(is: (row: ImMessageRow) => boolean) {
    const row = [...this.#all.keys()].find(is);
    if (!row) return;
    this.#all.get(row)?.takeAway();
    this.#all.delete(row);
  }

  /** False for a row that isn't one of them. */
  send(row: ImMessageRow): boolean {
    const delivery = this.#all.get(row);
    if (delivery) void this.#go(row, delivery);
    return !!delivery;
  }

  async #go(row: ImMessageRow, { send }: Delivery) {
    const { rcMsg } = row;
    if (!rcMsg || rcMsg.sentStatus === SentStatus.Sending) return;
    rcMsg.sentStatus = SentStatus.Sending;
    this.chat.messages.update();
    await attempt(`sending of a ${row.type}`, async () => {
      if (await send()) this.arrived((one) => one === row);
    });
    rcMsg.sentStatus = SentStatus.Failed;
    this.chat.messages.update();
  }
}
