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

/** What others did about the user's moments. New notices come first. */
export class MomentNotices extends PagedRows<NoticeMessageModel> {
  /** The last new notice. A line below it separates the others. */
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

  override onInit() {
    super.onInit();
    this.listen('delete_dynamic_from_topic_detail', (id) =>
      this.arrange((rows) => rows.filter(({ moment }) => moment !== id)),
    );
  }

  protected override async load(from?: number) {
    const before = from ?? Dadavav.instance.getServerTimestampInMilliseconds();
    const [news, answer] = await Promise.all([from ? [] : this.#takeNews(), dynamicAction.doGetNoticeList(before)]);
    const older = answer.errorCode === 0 ? answer.readOr([], noticesOf) : undefined;
    if (!older) return answer;
    const { has_more, timestamp } = answer.json;
    return { items: [...news, ...older], next: has_more === 1 ? Number(timestamp) : undefined };
  }

  /** The new notices. With this request, the server counts them as seen. */
  async #takeNews() {
    const news = (await dynamicAction.doGetNoticeList(0, { flush: 1 })).readOr([], noticesOf);
    this.lastNew = news.at(-1);
    BadgeManager.instance.setBadgeCount('dynamicUnread', 0);
    return news;
  }
}
