import { friendAction, VisitorRecordListResponse } from '#/api/friend_action';
import { jumpUtil } from '#/components/open_person';
import { BadgeManager } from '#/control/badge_manager';
import { type Page, PagedRows } from '#/control/paged_rows';
import { trackRecentHeadShow } from '#/control/track/track_social';
import type { UserInfo } from '#/model/user';
import { PAGE, type Place } from '../visitors/visits';

interface RecentPage extends Page<UserInfo, Place> {
  about: VisitorRecordListResponse;
}

/** The visitors of the last 30 days. */
export class RecentVisitors extends PagedRows<UserInfo, Place, RecentPage> {
  /** Numbers and conditions, from the first page of the list. */
  about = new VisitorRecordListResponse();
  /** The number of new visitors is shown for three seconds. */
  areNewTold = true;

  override onInit() {
    super.onInit();
    this.listen('vip_status_changed', () => void this.refresh());
  }

  /** The user has to upload a portrait to see the visitors. */
  get isLocked() {
    const { defaultPortrait, comparisonGroup, hideMore } = this.about;
    return defaultPortrait === 1 && (comparisonGroup === 'A' || hideMore === 1);
  }

  protected override async load({ start, timestamp }: Place = { start: 0, timestamp: 0 }) {
    const answer = await friendAction.getVisitorRecordList(start, timestamp);
    const about = answer.read((data) => VisitorRecordListResponse.fromJson(data));
    const { errorCode, errorMsg } = answer;
    if (!about) return { errorCode, errorMsg: `error code: ${errorCode}, error msg: ${errorMsg || '未知错误'}` };
    const next = about.hasMore === 1 ? { start: start + PAGE, timestamp: about.timestamp } : undefined;
    return { items: about.user, next, about };
  }

  protected override took({ about }: RecentPage, isFirst: boolean) {
    if (!isFirst) return;
    this.about = about;
    if (!this.isLocked) BadgeManager.instance.setBadgeCount('visitorUnread', 0);
    if (about.defaultPortrait === 1) trackRecentHeadShow();
    this.after(3000, () => {
      this.areNewTold = false;
      this.update();
    });
  }
}

export const openRecentVisitor = (user: UserInfo) =>
  void jumpUtil.jumpToUserDataPage(user, { fromPage: 'visitor_page', enter: 'recent' });
