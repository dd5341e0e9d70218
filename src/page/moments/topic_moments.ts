import { dynamicAction, type FeedMark } from '#/api/dynamic_action';
import { MomentRows } from '#/features/moments/moment_rows';

/** A topic's code, or the place where moments were posted. */
export type TopicOrPlace = { topic: string } | { location: string };

export const HOTTEST = 1;
export const LATEST = 2;

/** The moments on a topic or from a place. */
export class TopicMoments extends MomentRows<FeedMark> {
  /** Where the last answer ended. A refresh sends it as well, with offset 0. */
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
