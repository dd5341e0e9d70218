import type { ApiResponse } from '#/api/api_common';
import { MaidianUtils } from '#/api/maidian';
import type { Json } from '#/base/record';
import { type Page, PagedRows } from '#/control/paged_rows';
import { type DynamicInfo, momentsOf } from '#/model/moment';
import type { UserInfo } from '#/model/user';
import { getBlockedDynamicUserIds } from '#/utils/prefs/social';

/** A list of moments. Other pages tell it what changes about them and their authors. */
export abstract class MomentRows<P = number> extends PagedRows<DynamicInfo, P> {
  /** Leaves out authors whose moments the user has hidden. */
  protected readonly hides: boolean = true;
  /** The server tells only the user's relation to an author: with any, the author counts as liked. */
  protected readonly likesByRelation: boolean = true;
  /** The list's name in the statistics. */
  readonly tabKey: string = '';
  /** Indexes in the list that were reported as seen. */
  readonly #reported = new Set<number>();
  readonly #authors = new Map<number, UserInfo>();

  override onInit() {
    super.onInit();
    this.listen('update_dynamic_infio', (moment) =>
      this.arrange((rows) => rows.map((row) => (row.id === moment.id ? moment : row))),
    );
    this.listen('delete_dynamic_from_topic_detail', (id) => this.drop(id));
    this.listen('dynamic_block_user', () => this.arrange((rows) => this.#visible(rows)));

    const greeted = this.#ofAuthor((moment) => moment.greeted());
    this.listen('change-like-flag-status', greeted);
    const follows = (followedUser: boolean) => this.#ofAuthor((moment) => Object.assign(moment, { followedUser }));
    this.listen('user.followed', follows(true));
    this.listen('dynamic_follow_success', follows(true));
    this.listen('user.unfollowed', follows(false));
  }

  /** Changes all moments of an author. */
  #ofAuthor(edit: (moment: DynamicInfo) => unknown) {
    return (uid: number) => {
      for (const moment of this.rows) if (moment.user?.id === uid) edit(moment);
      this.update();
    };
  }

  /** Reads a page. `mark` reads where the next page begins, from what stands beside the data. */
  protected pageOf(
    answer: ApiResponse<unknown[]>,
    mark: (beside: Json) => P,
  ): Page<DynamicInfo, P> | ApiResponse<unknown[]> {
    if (answer.errorCode !== 0) return answer;
    const moments = answer.readOr([], momentsOf);
    if (this.likesByRelation) for (const moment of moments) moment.likeAuthorByRelation();
    for (const moment of moments) if (moment.user?.id) moment.user = this.#sharedRecord(moment.user);
    const next = mark(answer.json);
    return { items: this.#visible(moments), next: answer.json.has_more === 1 ? next : undefined };
  }

  /** One record for each author, with the newest data: lists of thousands of moments stay small. */
  #sharedRecord(user: UserInfo): UserInfo {
    const shared = Object.assign(this.#authors.get(user.id) ?? user, user);
    this.#authors.set(user.id, shared);
    return shared;
  }

  #visible(moments: readonly DynamicInfo[]) {
    if (!this.hides) return moments;
    const hidden = new Set(getBlockedDynamicUserIds());
    return moments.filter(({ user }) => !hidden.has(String(user?.id)));
  }

  /** Reports that the user has seen a moment. Each index counts once. */
  readonly shown = (moment: DynamicInfo, index: number) => {
    if (this.#reported.has(index)) return;
    this.#reported.add(index);
    MaidianUtils.reportDynamicMaidian(index, moment, this.tabKey);
  };
}

/** Where the next page of most lists begins. */
export const offsetOf = ({ offset }: Json) => Number(offset ?? 0);
