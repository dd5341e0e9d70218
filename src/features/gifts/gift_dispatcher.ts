import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import type { GiftAnimateData } from '#/model/gift_animate_data';
import type { Scrawl } from '#/model/scrawl';
import { attempt } from '#/utils/attempt';

/** The kinds of effects, by how they are shown. */
export enum EffectType {
  achievement = 1,
  fullScreen = 2,
  /** Over the receiver's own picture. */
  sticker = 3,
  drawn = 4,
  angel = 5,
}

/** One effect that waits for its turn. */
export interface QueueGiftModel {
  type: EffectType;
  /** The gift, or the achievement. */
  giftData?: unknown;
  giftAnimateData?: GiftAnimateData;
  senderAvatar?: string;
  receiverAvatar?: string;
  scrawl?: Scrawl;
}

/** Shows an effect, or ignores it. The promise ends with the effect. */
export type GiftModelReceiver = (item: QueueGiftModel, queue: GiftDispatcher) => unknown;

/** In milliseconds: after that the next effect begins, even if the end of this one was never reported. */
export const LONGEST = 30_000;

/**
 * Plays effects one at a time, in the order in which they came, while the app is in front. Each goes to all who have
 * registered for its type, and the next one waits for them all.
 */
export class GiftDispatcher extends Controller {
  readonly queue: QueueGiftModel[] = [];
  isPlaying = false;
  /** Awaited once before the next effect. */
  beforeNextDispatch?: () => unknown;
  /** Called once when the effect that plays is over. */
  onCurrentFinished?: () => unknown;

  readonly #receivers = new Map<EffectType, Set<GiftModelReceiver>>();

  override onInit() {
    this.listen('app_lifecycle_resumed', () => void this.#dequeue());
  }
  override onClose() {
    this.queue.length = 0;
    this.#receivers.clear();
  }

  /** The result unregisters it. */
  registerGiftModelReceiver(type: EffectType, receiver: GiftModelReceiver): () => void {
    const receivers = this.#receivers.get(type) ?? new Set();
    this.#receivers.set(type, receivers.add(receiver));
    return () => void receivers.delete(receiver);
  }

  /** Where nothing plays, it begins before this returns. */
  enqueue(item: QueueGiftModel) {
    if (this.closed) return;
    log(`enqueue ${nameOf(item)}`);
    this.queue.push(item);
    void this.#dequeue();
  }

  async #dequeue(): Promise<void> {
    const isInFront = Dadavav.instance.appLifecycleState === 'resumed';
    const item = isInFront && !this.isPlaying ? this.queue.shift() : undefined;
    if (!item) return;
    log(`dequeue ${nameOf(item)}`);
    this.isPlaying = true;
    const before = this.beforeNextDispatch;
    this.beforeNextDispatch = undefined;
    if (before) await attempt('gift_dispatcher: interlude', before, LONGEST);
    const receivers = [...(this.#receivers.get(item.type) ?? [])];
    await Promise.all(receivers.map((receive) => this.#show(item, receive)));
    this.isPlaying = false;
    const after = this.onCurrentFinished;
    this.onCurrentFinished = undefined;
    if (after) void attempt('gift_dispatcher: end', after);
    await this.#dequeue();
  }

  /** Begins at once. An effect that fails or never ends doesn't stop the others. */
  #show(item: QueueGiftModel, receive: GiftModelReceiver) {
    const showing = (async () => receive(item, this))();
    return attempt('gift_dispatcher: effect', () => showing, LONGEST);
  }
}

const log = (text: string) => Logger.info(`gift_dispatcher:${text}`);

function nameOf({ type, scrawl, giftAnimateData }: QueueGiftModel): string {
  const gift: GiftModel | undefined = giftAnimateData?.giftModel;
  const [first] = scrawl?.points ?? [];
  return scrawl
    ? `scrawl gift type: ${type}, gift id: ${first?.giftId}, gift icon: ${first?.giftIcon}`
    : `gift type: ${type}, gift id: ${gift?.id}, gift name: ${gift?.name}`;
}
