import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { MomentRows } from '#/features/moments/moment_rows';
import type { RecommendedListModel } from '#/model/topic';

type Mark = Parameters<typeof dynamicAction.getRecommendDynamicList>[0];

/** Moments from around the user, and what most write about. */
export class NearbyMoments extends MomentRows<Mark> {
  topics: readonly RecommendedListModel[] = [];
  /** A pull begins anew, but for what the server knows by its last answer. */
  #last: Mark = { offset: 0, littleOffset: 0, timestamp: 0, keyLevel: 0 };

  override onInit() {
    super.onInit();
    for (const event of ['quelvar-back-to-top-dynamic', 'refresh-dynamic-force'] as const)
      this.listen(event, () => this.view.current?.refresh());
    maidianApi.upload('dynamicv2_baoguang', 'visit');
  }

  protected override async load(from?: Mark) {
    if (!from) void this.#findTopics();
    const answer = await dynamicAction.getRecommendDynamicList(from ?? { ...this.#last, offset: 0 });
    return this.pageOf(answer, ({ offset, littleOffset, timestamp, key_level }) => {
      const [first, little, time, level] = [offset, littleOffset, timestamp, key_level].map((mark) =>
        Number(mark ?? 0),
      );
      this.#last = { offset: first ?? 0, littleOffset: little ?? 0, timestamp: time ?? 0, keyLevel: level ?? 0 };
      return this.#last;
    });
  }

  async #findTopics() {
    const topics = await this.whileOpen(dynamicAction.getHotList());
    if (!topics?.length) return;
    this.topics = topics;
    this.update();
  }
}
