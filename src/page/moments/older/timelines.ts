import type { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import type { AppEvents } from '#/base/events';
import type { Page } from '#/control/paged_rows';
import { MomentRows, offsetOf } from '#/features/moments/moment_rows';
import { Dadavav } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import type { TopicInfo } from '#/model/topic';
import { showToastWidget } from '#/utils/toast/toast_util';

/** A list of the earlier design. */
export class Timeline extends MomentRows {
  protected override readonly likesByRelation = false; // the records say who was greeted

  constructor(
    override readonly tabKey: string,
    readonly ask: (offset: number) => Promise<ApiResponse<unknown[]>>,
    /** The event that scrolls the list to its top and reloads it. */
    readonly toTop?: keyof AppEvents,
  ) {
    super();
  }

  override onInit() {
    super.onInit();
    if (this.toTop) this.listen(this.toTop, () => this.view.current?.refresh());
  }

  protected override async load(offset = 0) {
    return this.pageOf(await this.ask(offset), offsetOf);
  }
}

export class TopicTimeline extends Timeline {
  constructor(readonly topic: TopicInfo) {
    super('topic', (offset) => dynamicAction.doGetTopicTimeline(topic.id ?? 0, offset));
  }
}

interface Mark {
  keyLevel: number;
  location: string;
  offset: number;
  timestamp: number;
  /** 1 where the app reloads the list, not the user. */
  refreshFlag: 0 | 1;
  /** When the first page was asked for, in seconds. */
  refreshTime: number;
}

const start = (refreshFlag: 0 | 1 = 0): Mark => ({
  keyLevel: 0,
  location: '',
  offset: 0,
  timestamp: 0,
  refreshFlag,
  refreshTime: Dadavav.instance.getServerTimestampInSeconds(),
});

export class RecommendedTimeline extends MomentRows<Mark> {
  override readonly tabKey = 'recommend';
  protected override readonly likesByRelation = false;
  /** What the user has just published. It stands on top until the next page comes. */
  #pinned?: DynamicInfo;

  override onInit() {
    super.onInit();
    this.listen('quelvar-back-to-top-dynamic', () => this.view.current?.refresh());
    this.listen('refresh-dynamic-force', () => {
      this.view.current?.toTop();
      void this.refresh(start(1));
    });
    this.listen('dynamic_publish_successful', (moment) => {
      showToastWidget('发布成功');
      this.#pinned = moment;
      this.prepend(moment);
    });
  }

  protected override async load(from = start()) {
    const { keyLevel, location, offset, timestamp, refreshFlag, refreshTime } = from;
    const answer = await dynamicAction.doGetIndexTimeline(
      keyLevel,
      location,
      offset,
      refreshFlag,
      refreshTime,
      timestamp,
    );
    return this.pageOf(answer, (beside) => ({
      keyLevel: Number(beside.key_level ?? 0),
      location: String(beside.location ?? ''),
      offset: offsetOf(beside),
      timestamp: Number(beside.timestamp ?? 0),
      refreshFlag: 0,
      refreshTime,
    }));
  }

  /** From now on, the published moment is shown where the server lists it. */
  protected override took(page: Page<DynamicInfo, Mark>) {
    const { id } = this.#pinned ?? {};
    this.#pinned = undefined;
    if (id && !page.items.some((moment) => moment.id === id)) this.drop(id);
  }
}
