import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { whileHere } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { BadgeManager } from '#/control/badge_manager';
import { PagedRows } from '#/control/paged_rows';
import { noticesOf } from '#/features/moments/count_notices';
import { Dadavav } from '#/model/dadavav';
import type { NoticeMessageModel } from '#/model/moment_notice';
import { ShowProgressHud } from '#/utils/show_progress_hud';

/** What others did about the user's moments: what he hasn't seen yet comes first. */
export class MomentNotices extends PagedRows<NoticeMessageModel> {
  /** The last of those that are new. */
  lastNew?: NoticeMessageModel;
  /** Opens the moment that a notice tells of. */
  readonly opening = this.own(
    new Act(
      async ({ moment: feedId }: NoticeMessageModel) => {
        maidianApi.upload('dynamicv2_dongtaidianji', 'click');
        const moment = await whileHere(ShowProgressHud.during(dynamicAction.doGetDynamicDetail(feedId)));
        if (moment) jumpUtil.jumpToDynamicDetailPage(moment);
      },
      { to: ({ id }) => id },
    ),
  );
  /** The server reports new ones only once. */
  #news: readonly NoticeMessageModel[] = [];

  override onInit() {
    super.onInit();
    this.listen('delete_dynamic_from_topic_detail', (id) => this.#leaveOut(id));
  }

  /** The mark below the new ones stays in place. */
  #leaveOut(deleted: string) {
    const isLeft = ({ moment }: NoticeMessageModel) => moment !== deleted;
    const news = this.rows.slice(0, 1 + this.rows.findIndex(({ id }) => id === this.lastNew?.id));
    this.lastNew = news.findLast(isLeft);
    this.arrange((rows) => rows.filter(isLeft));
  }

  protected override async load(from?: number) {
    // A notice of this very second belongs to the first page.
    const before = from ?? (Dadavav.instance.getServerTimestampInSeconds() + 1) * 1000;
    const [answer] = await Promise.all([dynamicAction.doGetNoticeList(before), from || this.#askForNews()]);
    const older = answer.errorCode === 0 ? answer.readOr([], noticesOf) : undefined;
    if (!older) return answer;
    const { has_more, timestamp } = answer.json;
    const next = has_more === 1 && timestamp !== before ? Number(timestamp) : undefined;
    return { items: from ? older : [...this.#news, ...older], next };
  }

  protected override took(_page: unknown, isFirst: boolean) {
    if (!isFirst) return;
    BadgeManager.instance.setBadgeCount('dynamicUnread', 0);
    this.lastNew = this.#news.at(-1);
    this.#news = [];
  }

  async #askForNews() {
    const answer = await dynamicAction.doGetNoticeList(0, { flush: 1 });
    this.#news = [...answer.readOr([], noticesOf), ...this.#news];
  }
}
