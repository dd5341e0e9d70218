/*
 * Loads the lists of people and clubs that something can be shared with. The paged lists turn an
 * answer into items and the start of the next page, or hand back the answer itself where it yields
 * no page. QuickContacts keeps one short list instead.
 */
import { auctionAction } from '#/api/auction_action';
import { blindBarAction } from '#/api/blind_bar_action';
import { FollowList, FriendListResponse, friendAction } from '#/api/friend_action';
import { Controller } from '#/base/controller';
import { mapsIn } from '#/base/record';
import { PagedRows } from '#/control/paged_rows';
import { isAnonymous } from '#/features/match/match_controller';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

/** Without users whom a match keeps anonymous. */
const known = (users: readonly UserInfo[]) => users.filter(({ id }) => !isAnonymous(id));

export class RecentContacts extends PagedRows<UserInfo> {
  constructor(readonly liveId = '') {
    super();
  }

  protected async load(start = 0) {
    const answer = await auctionAction.doGetRecentContactData(start, { liveId: this.liveId });
    // The next start is counted before anonymous users are dropped: 20 users with 2 anonymous ones
    // give 18 items, yet the next page starts 20 further on.
    const page = answer.read(({ has_more, users }) => pageOf(readEach(users, UserInfo), start, has_more === 1));
    return page ? { ...page, items: known(page.items) } : answer;
  }
}

export class Friends extends PagedRows<UserInfo> {
  protected async load(start = 0) {
    const answer = await friendAction.doGetFriendList(start, 20, FollowList.friends);
    // A missing hasmore counts as more; the empty page that follows ends the list.
    return answer.read(({ hasmore, list }) => pageOf(readEach(list, UserInfo), start, hasmore !== false)) ?? answer;
  }
}

export class CloseFriends extends PagedRows<UserInfo> {
  #timestamp = 0;

  protected async load(start = 0) {
    // The first page sends 0, later ones the timestamp of the page before.
    const answer = await friendAction.getMyRelationFriendsList(start, start && this.#timestamp);
    const page = answer.read((data) => FriendListResponse.fromJson(data));
    if (!page) return answer;
    const { timestamp, total, users } = page;
    this.#timestamp = timestamp;
    return pageOf(users, start, start + users.length < total);
  }
}

/** Those that the user owns or has joined. */
export class Clubs extends PagedRows<Group> {
  protected async load(start = 0) {
    const size = 10;
    const answer = await blindBarAction.getMyBlindDateBar(start, size);
    // Only a full page promises another: 13 clubs come as 10 and 3, then it ends.
    return answer.read(({ list }) => pageOf(readEach(list, Group), start, mapsIn(list).length === size)) ?? answer;
  }

  protected override idOf = ({ gid }: Group) => gid;
}

/** An empty page is the last one, whatever `hasMore` says. */
const pageOf = <T>(items: readonly T[], start: number, hasMore: boolean) => ({
  items,
  next: hasMore && items.length ? start + items.length : undefined,
});

/** The latest contacts, for the row in the share sheet. They are loaded once per login. */
export class QuickContacts extends Controller {
  static readonly MOST = 10;
  users: readonly UserInfo[] = [];

  async load() {
    // An empty list doesn't count as loaded, so the next call asks again.
    if (this.users.length) return;
    const answer = await this.whileOpen(auctionAction.doGetRecentContactData(0));
    // Filtered before it is cut, so anonymous users take none of the places. A failed answer keeps
    // the old list.
    this.users =
      answer?.read(({ users }) => known(readEach(users, UserInfo)).slice(0, QuickContacts.MOST)) ?? this.users;
    this.update();
  }
}
