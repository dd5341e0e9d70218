import { SentStatus } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ChatFeature } from './chat_feature';
import type { ImMessageRow } from './messages';

interface Delivery {
  /** Identifies the picture or recording. */
  what: string;
  /** Returns true once the message is sent. */
  send: () => Promise<boolean>;
  /** Removes the row from the chat. */
  takeAway: () => void;
}

/** Pictures and recordings that aren't sent yet. The chat shows them like messages, and they can be sent again. */
export class Deliveries extends ChatFeature {
  readonly #all = new Map<ImMessageRow, Delivery>();

  /** Returns the row of the delivery. If `what` is on its way already, that is the row it has. */
  put(what: string, row: ImMessageRow, send: Delivery['send']): ImMessageRow {
    const [known] = [...this.#all].find(([, delivery]) => delivery.what === what) ?? [];
    if (!known) this.#all.set(row, { what, send, takeAway: this.chat.messages.putUnsent(row) });
    return known ?? row;
  }

  /** Removes the row: the message is sent and has a row of its own. */
  arrived(is: (row: ImMessageRow) => boolean) {
    const row = [...this.#all.keys()].find(is);
    if (!row) return;
    this.#all.get(row)?.takeAway();
    this.#all.delete(row);
  }

  /** Returns false for a row that isn't a delivery. */
  send(row: ImMessageRow): boolean {
    const delivery = this.#all.get(row);
    if (delivery) void this.#go(row, delivery);
    return !!delivery;
  }

  /** Sends it again after a tap. Returns false for a row that isn't a delivery. */
  retry(row: ImMessageRow): boolean {
    if (row.type === 'pendingToSendVoice') showToastWidget('语音消息文件上传失败，正在重试');
    return this.send(row);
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
