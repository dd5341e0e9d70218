import { FastClickUtil, isSeen } from '#/base/tap_guard';

/**
 * Guards what can be done in the rows of a chat, such as a call: each message moves them, and whoever taps just then means
 * what was there before.
 */
class RowTaps extends FastClickUtil {
  #movedAt = Number.NEGATIVE_INFINITY;

  move() {
    this.#movedAt = performance.now();
  }

  override isFastClick(at?: number): boolean {
    return super.isFastClick(at) || !isSeen(this.#movedAt);
  }
}

export const rowTaps = new RowTaps();
