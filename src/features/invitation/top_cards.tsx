import { Controller, registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { holdBackMessagePopTips } from '#/features/chat/alerts';
import { attempt } from '#/utils/attempt';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';
import { TopCardView } from './top_card';

type Answer = 'accepted' | 'refused' | 'expired';

/** A card about another room, and its callbacks. */
export interface TopCard {
  user: { id: number; nick: string; portrait: string };
  /** The relationship: the address of a picture, or a word. */
  tag: string;
  relation?: string;
  roomType: string;
  /** The portrait has the mark of private rooms. */
  isMarked: boolean;
  words: string;
  refuse: string;
  accept: string;
  seconds: number;
  /** The answer to a request of the user. */
  isAwaited?: boolean;
  onShown(): void;
  onAnswer: Partial<Record<Answer, () => unknown>>;
  onGone?(): void;
}

const GROUP = 'top_card';
/** Milliseconds in which a card slides out. */
const LEAVING = 300;

/** The card that slides in from above, over rooms and chats. There is one at a time. */
export class TopCards extends Controller {
  /** Lives as long as the login. */
  static get instance(): TopCards {
    return registry.find(TopCards) ?? registry.put(new TopCards());
  }

  card: TopCard | undefined;
  isLeaving = false;
  #endsAt = 0;
  #stopTimer = () => {};

  get secondsLeft(): number {
    return Math.max(0, Math.ceil((this.#endsAt - Date.now()) / 1000));
  }

  /** Shows the card. False if another one is shown, which only an awaited answer replaces. */
  offer(card: TopCard): boolean {
    if (this.card && !card.isAwaited) return false;
    dismissGroupKeyAllToast(GROUP);
    this.card = card;
    this.isLeaving = false;
    this.#endsAt = Date.now() + card.seconds * 1000;
    this.#stopTimer = this.after(card.seconds * 1000, () => this.answer('expired'));
    emiter.emit('click-receive-msg-close-btn');
    const showMessages = holdBackMessagePopTips();
    const onDismiss = () => {
      showMessages();
      this.#stopTimer();
      this.card = undefined;
      card.onGone?.();
    };
    showToastWidget(<TopCardView cards={this} card={card} />, {
      duration: Number.POSITIVE_INFINITY,
      groupKey: GROUP,
      onDismiss,
    });
    card.onShown();
    return true;
  }

  /** Slides the card out. No answer if the page was left. */
  answer(answer?: Answer) {
    const { card } = this;
    if (!card || this.isLeaving) return;
    this.#stopTimer();
    this.isLeaving = true;
    this.update();
    this.#stopTimer = this.after(LEAVING, () => dismissGroupKeyAllToast(GROUP));
    void attempt('answer a card from above', () => answer && card.onAnswer[answer]?.());
  }

  override onClose() {
    dismissGroupKeyAllToast(GROUP);
  }
}
