/** Refuses taps in quick succession. Each call restarts the wait, also one that was refused. */
export class FastClickUtil {
  static readonly FAST_CLICK_DELAY_TIME: number = 300;
  #last = -Infinity;

  /** True for a tap that follows another too closely: ignore it. */
  isFastClick(): boolean {
    const now = performance.now(); // goes on when the clock is set back
    const fast = now - this.#last < FastClickUtil.FAST_CLICK_DELAY_TIME;
    this.#last = now;
    return fast;
  }
}

/** The guard that most buttons share: a tap on one holds back the others too. */
export const fastClickUtil = new FastClickUtil();

/** Guards the button that sends a gift again and again, apart from all others. */
export const giftFastClickUtil = new FastClickUtil();
