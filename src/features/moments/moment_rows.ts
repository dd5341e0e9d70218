import type { ApiResponse } from '#/api/api_common';
import { MaidianUtils } from '#/api/maidian';
import type { Json } from '#/base/record';
import { type Page, PagedRows } from '#/control/paged_rows';
import { type DynamicInfo, momentsOf } from '#/model/moment';
import { getBlockedDynamicUserIds } from '#/utils/prefs/social';

/** A list of moments. It follows what becomes of them and their authors elsewhere. */
export abstract class MomentRows<P = number> extends PagedRows<DynamicInfo, P> {
  /** Leaves out authors of whom the user wants to see no more. */
  protected readonly hides: boolean = true;
  /** The server gives only the user's relation to an author: any relation counts as liked. */
  protected readonly likesByRelation: boolean = true;
  /** What the statistics call the list. */
  readonly tabKey: string = '';
  /** Places in the list that were already reported. */
  readonly #told = new Set<number>();

  override onInit() {
    super.onInit();
    this.listen('update_dynamic_infio', (moment) => this.#replace(moment));
    this.listen('delete_dynamic_from_topic_detail', (id) => this.drop(id));
    this.listen('moment.liked', ({ id, on }) => this.alter(id, (moment) => moment.liked(on)));
    this.listen('dynamic_block_user', () => this.#hide());
    const isGreeted = (uid: number) =>
      this.#ofAuthor(uid, (moment) => {
        moment.greeted();
      });
    this.listen('change-like-flag-status', isGreeted);
    this.listen('thumbsUpSuccess', ({ userId }) => isGreeted(userId));
    const follows = (isFollowed: boolean) => (uid: number) =>
      this.#ofAuthor(uid, (moment) => {
        moment.followedUser = isFollowed;
      });
    this.listen('user.followed', follows(true));
    this.listen('dynamic_follow_success', follows(true)); // they are friends now, whichever way he followed
    this.listen('user.unfollowed', follows(false));
  }

  /** Reads a page. `mark` reads from the rest of the answer where the next page begins. */
  protected pageOf(
    answer: ApiResponse<unknown[]>,
    mark: (beside: Json) => P,
  ): Page<DynamicInfo, P> | ApiResponse<unknown[]> {
    if (answer.errorCode !== 0) return answer;
    const moments = answer.readOr([], momentsOf);
    const next = mark(answer.json);
    return { items: this.#visible(moments), next: answer.json.has_more === 1 ? next : undefined };
  }

  protected override took({ items }: Page<DynamicInfo, P>) {
    if (this.likesByRelation) for (const moment of items) moment.likeAuthorByRelation();
  }

  /** Somebody has seen this moment. Each place counts once. */
  readonly shown = (moment: DynamicInfo, index: number) => {
    if (this.#told.has(index)) return;
    this.#told.add(index);
    MaidianUtils.reportDynamicMaidian(index, moment, this.tabKey);
  };

  #visible(moments: readonly DynamicInfo[]) {
    if (!this.hides) return moments;
    const hidden = new Set(getBlockedDynamicUserIds());
    return moments.filter(({ user }) => !hidden.has(String(user?.id)));
  }

  /** Changes a moment that is in this list; other lists have others. */
  #replace(moment: DynamicInfo) {
    this.arrange((rows) => rows.map((row) => (row.id === moment.id ? moment : row)));
  }

  #hide() {
    this.arrange((rows) => this.#visible(rows));
  }

  #ofAuthor(uid: number, change: (moment: DynamicInfo) => void) {
    this.arrange((rows) => {
      for (const moment of rows) if (moment.user?.id === uid) change(moment);
      return rows;
    });
  }
}

/** Where most lists go on. */
export const offsetOf = ({ offset }: Json) => Number(offset ?? 0);
