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

/** The guard that most buttons share: a tap on one holds back the others too. */
export const fastClickUtil = new FastClickUtil();

/** Guards the button that sends a gift again and again, apart from all others. */
export const giftFastClickUtil = new FastClickUtil();
