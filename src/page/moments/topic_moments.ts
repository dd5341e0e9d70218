import { dynamicAction, type FeedMark } from '#/api/dynamic_action';
import { MomentRows } from '#/features/moments/moment_rows';

/** By its code, or by where the moments were posted. */
export type TopicOrPlace = { topic: string } | { location: string };

export const HOTTEST = 1;
export const LATEST = 2;

/** The moments on a topic or from a place. */
export class TopicMoments extends MomentRows<FeedMark> {
  /** A pull begins anew, but for what the server knows by its last answer. */
  #last: FeedMark = { offset: 0, timestamp: 0, keyLevel: 0 };

  constructor(
    readonly of: TopicOrPlace,
    readonly sort: typeof HOTTEST | typeof LATEST,
  ) {
    super();
  }

  protected override async load(from: FeedMark = { ...this.#last, offset: 0 }) {
    return this.pageOf(await dynamicAction.fetchNearListData(this.of, this.sort, from), (beside) => {
      const { offset = 0, timestamp = 0, key_level = 0 } = beside;
      this.#last = { offset: Number(offset), timestamp: Number(timestamp), keyLevel: Number(key_level) };
      return this.#last;
    });
  }
}
