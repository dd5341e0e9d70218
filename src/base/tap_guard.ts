import { afterNextFrame } from '#/base/frame';
import { nativeDriver } from '#/base/motion';

/** Refuses taps in quick succession. Each call restarts the wait, also one that was refused. */
export class FastClickUtil {
  static readonly FAST_CLICK_DELAY_TIME: number = 300;
  #last = -Infinity;

  /**
   * True for a tap that follows another too closely: ignore it. `at`: when the finger left the glass, for while the app
   * is busy taps wait. Any clock will do that goes on when that of the phone is set back.
   */
  isFastClick(at = performance.now()): boolean {
    const fast = Math.abs(at - this.#last) < FastClickUtil.FAST_CLICK_DELAY_TIME;
    this.#last = at;
    return fast;
  }
}

/** What is told of a tap: where the glass was touched, and when. While the app is busy, taps wait. */
interface Touch {
  nativeEvent: { pageX?: number; pageY?: number; timestamp?: number };
  timeStamp: number;
}

export const timeOf = ({ nativeEvent, timeStamp }: Touch) => nativeEvent.timestamp ?? timeStamp;

/**
 * Tells of a button which taps are meant for it. Whoever waits taps once more, in the same place or elsewhere, and what
 * has come up there meanwhile must not pay, leave or delete by that.
 */
export class Finger {
  static readonly #WAIT = 600;
  /** Whoever taps on three times a second has seen for so long what he goes on with. */
  static readonly #GOING_ON = 250;
  /** In points: so far from the first a second tap may fall. */
  static readonly #REACH = 24;
  /** So long after a tap a slow phone may still change what stands on the page: another tap there may belong to it. */
  static readonly #CHANGES = 1000;
  /** Half the way that a page or sheet slides in: by then it is all but there. */
  static readonly #HALFWAY = 160;
  static readonly #NOWHERE = { finger: undefined as Finger | undefined, at: -Infinity, x: -Infinity, y: -Infinity };
  static #last = Finger.#NOWHERE;
  static #turnedAt = -Infinity;
  static #isMoving = false;
  static #uncoveredAt = -Infinity;
  /** How far down each button stands whose tap weighs, now and as he touched the glass last. */
  static readonly #weights = new Map<Finger, { height: () => number | undefined; last?: number }>();
  #since = Number.POSITIVE_INFINITY;

  /** Its button has been drawn, or drawn anew because it does something else by now. */
  show() {
    this.#since = Number.POSITIVE_INFINITY;
    afterNextFrame(() => {
      this.#since = performance.now();
    });
  }

  /** Its button has gone, and what stood below moves up under the finger. Who has closed a page has turned already. */
  hide() {
    if (Finger.#last.finger === this && Finger.#turnedAt < Finger.#last.at) Finger.turn();
  }

  /**
   * Another page, dialog or sheet is on top: what had lain below it comes up under the finger as well. `isMoving`: it
   * still comes in, or another one leaves over it. Phones move it by themselves, and a busy app hears late that it is there.
   */
  static turn(isMoving = Finger.#isMoving) {
    const isThere = nativeDriver && Finger.#isMoving && !isMoving;
    Finger.#isMoving = isMoving;
    if (isThere) return;
    Finger.#turnedAt = Number.POSITIVE_INFINITY;
    afterNextFrame(Finger.#rest);
  }

  static readonly #rest = () => {
    if (!Finger.#isMoving) Finger.#turnedAt = performance.now();
    else if (nativeDriver) Finger.#turnedAt = performance.now() + 2 * Finger.#HALFWAY;
  };

  /** What lies over the page has come or gone: who waits for that may be tapping anywhere. */
  static uncover() {
    Finger.turn();
    Finger.#uncoveredAt = Number.POSITIVE_INFINITY;
    afterNextFrame(Finger.#show);
  }

  static readonly #show = () => {
    Finger.#uncoveredAt = performance.now();
  };

  /**
   * No button was touched but a link, a photo, a web page, or a field, whose keyboard lifts what lies below it. Without a
   * place: the back key was pressed, or that which sends, or a sheet drawn away.
   */
  static touch({ pageX: x, pageY: y } = { pageX: -Infinity, pageY: -Infinity }) {
    Finger.#last = { ...Finger.#NOWHERE, at: performance.now(), x, y };
    Finger.#look();
  }

  /** The same, for what hears only how fingers come down. */
  static readonly comesDown = ({ nativeEvent }: { nativeEvent: { touches: { pageX: number; pageY: number }[] } }) => {
    for (const touch of nativeEvent.touches) Finger.touch(touch);
  };

  /** He has typed: his next tap is no second one, though a button has just come up. */
  static forget() {
    Finger.#last = Finger.#NOWHERE;
  }

  /** When he decided on what he does now, by `performance.now`: as he tapped. With a key he does so at once. */
  static get decidedAt(): number {
    const { finger, at } = Finger.#last;
    return finger ? at : Number.POSITIVE_INFINITY;
  }

  /**
   * One tap pays, calls or shows him: none is meant before he can have seen it there. `height`: on the glass; none while
   * it is hidden. Returns how that ends.
   */
  weigh(height: () => number | undefined): () => void {
    Finger.#weights.set(this, { height });
    return () => void Finger.#weights.delete(this);
  }

  static #look() {
    for (const weight of Finger.#weights.values()) weight.last = weight.height();
  }

  /** `goesOn`: quick taps are meant, too, once he can have seen it. */
  isMeant(touch: Touch, goesOn = false, timestamp = timeOf(touch)): boolean {
    const { pageX: x, pageY: y } = touch.nativeEvent;
    if (!x || !y) {
      Finger.forget(); // keys and screen readers name no place
      return true;
    }
    const at = tappedAt(timestamp);
    const last = Finger.#last;
    const weighs = Finger.#weights.has(this);
    if (weighs && (at < this.#thereSince + GLANCE || this.#hasMoved(at - last.at))) {
      Finger.#look();
      return false;
    }
    const isElsewhere = Math.hypot(x - last.x, y - last.y) > Finger.#REACH;
    const wait = weighs ? Finger.#CHANGES : Finger.#WAIT;
    const isFirst = goesOn
      ? at - this.#since > Finger.#GOING_ON
      : at - this.#since > Finger.#WAIT && at - last.at > wait && at - Finger.#turnedAt > GLANCE;
    const isMeant =
      last.finger === this
        ? this.#since < last.at || at - this.#since > GLANCE
        : isFirst || last === Finger.#NOWHERE || (isElsewhere && at > this.#seenFrom(last.at));
    if (isMeant) {
      Finger.#last = { finger: this, at, x, y };
      Finger.#look();
    }
    return isMeant;
  }

  /** Whether the last tap, so many milliseconds ago, may have brought it to where he taps now. */
  #hasMoved(ago: number): boolean {
    const { height, last } = Finger.#weights.get(this) ?? {};
    const now = height?.();
    return now !== undefined && last !== undefined && ago < Finger.#CHANGES && Math.abs(now - last) > Finger.#REACH / 2;
  }

  /**
   * When he can have seen it who has tapped at `last`. What comes at once he taps by heart; what has made him wait has to
   * stand in its place for as long, or for a glance.
   */
  #seenFrom(last: number): number {
    const shownAt = Math.max(this.#since, Finger.#uncoveredAt);
    return Math.min(shownAt + (shownAt - last), this.#thereSince + GLANCE);
  }

  /** Since when it has stood in its place, with nothing over it. */
  get #thereSince(): number {
    const restsSince = Math.min(Finger.#turnedAt, performance.now());
    return Math.max(this.#since, Finger.#uncoveredAt, restsSince - Finger.#HALFWAY);
  }
}

/** The longest that a busy app hears late of a tap. An iPhone that has slept tells times of another clock. */
const LATEST = 2000;

/** By `performance.now`, as far as an event's `timestamp` tells. */
export function tappedAt(timestamp: number): number {
  const now = performance.now();
  return Math.abs(now - timestamp) < LATEST ? timestamp : now;
}

/** In milliseconds. Nobody sees sooner that something else is under his finger by now: he meant what was there. */
export const GLANCE = 400;
/** Whether somebody can have seen what has stood there `since` then, by `performance.now`, when he tapped. */
export const isSeen = (since: number, timestamp = performance.now()) => tappedAt(timestamp) - since >= GLANCE;

/** The guard that most buttons share: a tap on one holds back the others too. */
export const fastClickUtil = new FastClickUtil();

/** Guards the button that sends a gift again and again, apart from all others. */
export const giftFastClickUtil = new FastClickUtil();
