import { Controller, registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { holdBackMessagePopTips } from '#/features/chat/alerts';
import type { RoomController } from '#/features/room/room_controller';
import { attempt } from '#/utils/attempt';
import { isCallShown } from '#/utils/toast/toast_overlay';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';
import { TopCardView } from './top_card';

type Answer = 'accepted' | 'refused' | 'expired';

/** A card about another room, and its callbacks. */
export interface TopCard {
  user: { id: number; nick: string; portrait: string };
  /** What he is to the user: a picture, or a word where there is none. */
  tag: string;
  relation?: string;
  roomType: string;
  /** A mark lies over his portrait: the room is a private one. */
  isMarked: boolean;
  words: string;
  refuse: string;
  accept: string;
  seconds: number;
  /** An answer to the user's own request: it comes at once, or next. */
  isAwaited?: boolean;
  onShown(): void;
  onAnswer: Partial<Record<Answer, () => unknown>>;
  onGone?(): void;
}

const GROUP = 'top_card';
/** In milliseconds: a card that couldn't be shown for so long is dropped. */
const PATIENCE = 60_000;

/** The card that slides in from above, over rooms and chats. There is never a second one. */
export class TopCards extends Controller {
  /** Lives as long as the login. */
  static get instance(): TopCards {
    return registry.find(TopCards) ?? registry.put(new TopCards());
  }

  card: TopCard | undefined;
  phase: 'waiting' | 'shown' | 'leaving' = 'waiting';
  #endsAt = 0;
  #room: RoomController | undefined;
  readonly #awaited: TopCard[] = [];
  /** Ends what the present phase waits for. */
  #stop = () => {};

  get secondsLeft(): number {
    return Math.max(0, Math.ceil((this.#endsAt - Date.now()) / 1000));
  }

  /** False if another card is open. `room`: the one in which the user is. */
  offer(card: TopCard, room?: RoomController): boolean {
    if (this.card) {
      if (!card.isAwaited) return false;
      this.#awaited.push(card);
      if (this.phase === 'waiting') this.close(); // it wasn't shown yet
      return true;
    }
    this.card = card;
    this.phase = 'waiting';
    this.#room = room;
    if (!room || card.isAwaited) this.#showAfterCall(card);
    else {
      const giveUp = this.after(PATIENCE, () => this.close());
      const stopWaiting = room.attention.whenFree(() => {
        giveUp();
        this.#show(card);
      });
      if (this.phase === 'waiting')
        this.#stop = () => {
          giveUp();
          stopWaiting();
        };
    }
    return true;
  }

  /** Waits for the end of an incoming call's banner, which would cover the card. */
  #showAfterCall(card: TopCard) {
    if (!isCallShown()) return this.#show(card);
    const stop = this.every(1000, () => {
      if (isCallShown()) return;
      stop();
      this.#show(card);
    });
    this.#stop = stop;
  }

  answer(answer?: Answer) {
    const { card } = this;
    if (!card || this.phase !== 'shown') return;
    this.#stop();
    this.phase = 'leaving';
    this.update();
    void attempt('answer a card from above', () => answer && card.onAnswer[answer]?.());
  }

  /** The page over which it was to be seen has gone. */
  close() {
    if (this.phase === 'shown') return this.answer();
    if (!this.card || this.phase === 'leaving') return;
    this.#stop();
    this.#end();
  }

  override onClose() {
    dismissGroupKeyAllToast(GROUP);
  }

  #show(card: TopCard) {
    this.phase = 'shown';
    this.#endsAt = Date.now() + card.seconds * 1000;
    this.#stop = this.after(card.seconds * 1000, () => this.answer('expired'));
    emiter.emit('click-receive-msg-close-btn');
    const showMessages = holdBackMessagePopTips();
    this.#room?.attention.prompted();
    const onDismiss = () => {
      showMessages();
      this.#stop();
      this.#room?.attention.prompted();
      this.#end();
    };
    const view = <TopCardView cards={this} card={card} onClosed={() => dismissGroupKeyAllToast(GROUP)} />;
    showToastWidget(view, { duration: Number.POSITIVE_INFINITY, groupKey: GROUP, onDismiss });
    card.onShown();
  }

  #end() {
    this.card?.onGone?.();
    this.card = undefined;
    const next = this.#awaited.shift();
    if (next) this.offer(next, this.#room);
  }
}
