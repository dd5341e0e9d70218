import { FastClickUtil, isSeen } from '#/base/tap_guard';

/**
 * Guards what can be done in the rows of a chat, such as a call: each message moves them, as do keys that come or go,
 * and whoever taps just then means what was there before.
 */
class RowTaps extends FastClickUtil {
  #movedAt = Number.NEGATIVE_INFINITY;

  readonly move = () => {
    this.#movedAt = performance.now();
  };

  override isFastClick(at?: number): boolean {
    return super.isFastClick(at) || !isSeen(this.#movedAt, at);
  }
}

export const rowTaps = new RowTaps();
