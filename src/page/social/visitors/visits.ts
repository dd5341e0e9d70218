import { useEffect } from 'react';
import type { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { jumpUtil } from '#/components/open_person';
import { type Page, PagedRows } from '#/control/paged_rows';
import { VisitorRecordModel } from '#/model/relation';
import type { UserInfo } from '#/model/user';
import { dateText } from '#/utils/time_util';

/** Where a page of the list begins. `timestamp`: the server's mark, from the page before. */
export interface Place {
  start: number;
  timestamp: number;
}

interface VisitPage extends Page<UserInfo, Place> {
  about: VisitorRecordModel;
}

export const PAGE = 20;

/** People who visited the user's page, or whose page the user visited. */
abstract class Visits extends PagedRows<UserInfo, Place, VisitPage> {
  protected abstract ask(start: number, timestamp: number): Promise<ApiResponse>;

  protected override async load({ start, timestamp }: Place = { start: 0, timestamp: 0 }) {
    const answer = await this.ask(start, timestamp);
    const about = answer.read((data) => VisitorRecordModel.fromJson(data));
    if (!about) return answer;
    const next = about.hasMore === 1 ? { start: start + PAGE, timestamp: about.timestamp } : undefined;
    return { items: about.user, next, about };
  }
}

/** By time, by number of visits, or visitors from the user's city first. */
export type VisitorOrder = 'time' | 'num' | 'home';
const SORTS: Record<VisitorOrder, number> = { time: 1, num: 2, home: 3 };

/** People who visited the user's page. */
export class Visitors extends Visits {
  /** Numbers of visitors, from the latest answer. */
  counts?: VisitorRecordModel;

  constructor(readonly order?: VisitorOrder) {
    super();
  }

  protected override ask(start: number, timestamp: number) {
    return friendAction.getVisitorRecordList(start, timestamp, this.order && SORTS[this.order]);
  }

  protected override took({ about }: VisitPage) {
    this.counts = about;
  }
}

/** People whose pages the user visited. */
export class Visited extends Visits {
  protected override ask = friendAction.getMyVisitorRecord;
}

/** Loads a list again each time its tab is opened once more. `visit`: how often it has been opened. */
export const useRefreshAtReturn = (list: Visits, visit = 1) =>
  useEffect(() => {
    if (visit > 1) void list.refresh();
  }, [visit, list]);

/** Whether a visit is the first of its day in a list. */
export const beginsDay = ({ visitorTime }: UserInfo, before?: UserInfo) =>
  !before || dateText(visitorTime) !== dateText(before.visitorTime);

/** The server's text about a visit, without its colours. */
export const wordsOf = ({ msgInfo = [] }: UserInfo) => msgInfo.map(({ insert }) => insert).join('');

export const openVisitor = (user: UserInfo) =>
  void jumpUtil.jumpToUserDataPage(user, { fromPage: '/social_new_visitor' });
