import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { MomentRows } from '#/features/moments/moment_rows';
import type { RecommendedListModel } from '#/model/topic';

type Mark = Parameters<typeof dynamicAction.getRecommendDynamicList>[0];

/** Moments from around the user, and the hot topics. */
export class NearbyMoments extends MomentRows<Mark> {
  topics: readonly RecommendedListModel[] = [];
  /** A refresh starts at offset 0, but sends the other marks of the last answer. */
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
      this.#last = {
        offset: Number(offset ?? 0),
        littleOffset: Number(littleOffset ?? 0),
        timestamp: Number(timestamp ?? 0),
        keyLevel: Number(key_level ?? 0),
      };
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
