import type { InboxItem } from '#/platform/im/wire';

const PACKAGE = 100;

/** What waits for one person, in order, until their device has it. */
export class Inbox {
  /** Follows the clock, so that positions also grow over a restart of the server. */
  #last = 0;

  constructor(readonly items: InboxItem[] = []) {}

  put(item: Omit<InboxItem, 'seq'>) {
    this.#last = Math.max(this.#last + 1, Date.now());
    this.items.push({ ...item, seq: this.#last });
  }

  /** The device has everything up to here. */
  seen(position: number) {
    this.#last = Math.max(this.#last, position);
    const next = this.items.findIndex(({ seq }) => seq > position);
    this.items.splice(0, next < 0 ? this.items.length : next);
  }

  /** The device couldn't store these messages. After its next login they come again, as missed ones. */
  keep(position: number) {
    for (const { seq, message } of this.items) if (message && seq <= position) message.offline = true;
  }

  next(seen = 0): { inbox: InboxItem[]; more: boolean } | undefined {
    const items = this.items.filter(({ seq }) => seq > seen);
    if (!items.length) return;
    return { inbox: items.slice(0, PACKAGE), more: items.length > PACKAGE };
  }
}
