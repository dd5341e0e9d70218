/*
 * Loads lists of clubs page by page from different server calls. PagedRows keeps the rows and
 * calls load with the place where the next page starts; each class here supplies that call, and
 * the answer becomes either a page or, on failure, is passed on as it is. MyClubs strings two
 * lists together in one array of rows and remembers where the first ends. Every list also listens
 * for applications made elsewhere and updates the matching row.
 */
import type { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import type { Json } from '#/base/record';
import { type Page, PagedRows } from '#/control/paged_rows';
import { visit } from '#/control/track/event';
import { FriendItemManager } from '#/control/user/friend_item_manager';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { readEach } from '#/utils/read_each';

/**
 * The step from one page's start to the next, and in MyClubs also the page size asked for.
 */
const PAGE = 20;

/** Clubs page by page. A row shows also that the user has applied on the club's own page. */
abstract class ClubRows<P = number, G extends Page<Group, P> = Page<Group, P>> extends PagedRows<Group, P, G> {
  override onInit() {
    super.onInit();
    // Copies the two fields onto the club already in the list, so its other fields keep their
    // values.
    this.listen('apply_join_group', ({ gid, joinFlag, applyStatus }) =>
      this.alter(gid, (club) => Object.assign(club, { joinFlag, applyStatus })),
    );
  }

  protected override idOf(club: Group) {
    return club.gid;
  }
}

/**
 * Any has_more other than the number 1, a missing one included, ends the list.
 */
const readPage = ({ list, has_more }: Json) => ({ items: readEach(list, Group), hasMore: has_more === 1 });

/**
 * An unreadable answer is returned itself, which keeps its error for the caller. Otherwise start
 * 20 with more to come gives 40 as the next place, however many rows were read; without more, next
 * is undefined.
 */
function pageAt(start: number, answer: ApiResponse): Page<Group, number> | ApiResponse {
  const page = answer.read(readPage);
  return page ? { items: page.items, next: page.hasMore ? start + PAGE : undefined } : answer;
}

/** Those whose owners the user follows. */
export class FollowedClubs extends ClubRows {
  protected override async load(start = 0) {
    return pageAt(start, await blindBarAction.getAttentionBlindDateBar(start));
  }
}

/** The clubs that a user has joined. */
export class JoinedClubs extends ClubRows {
  constructor(readonly uid: number) {
    super();
  }

  protected override async load(start = 0) {
    return pageAt(start, await blindBarAction.getMineBlindDateBar(start, this.uid));
  }
}

/** Those of the guild that the user heads. */
export class GuildClubs extends ClubRows {
  protected override async load(start = 0) {
    return pageAt(start, await cornerAction.doGetCornerListByGuild(start));
  }
}

/**
 * A plain offset isn't enough for MyClubs: the place also has to say which of the two lists it
 * counts in.
 */
interface Place {
  of: 'own' | 'recommended';
  start: number;
}

interface MyClubsPage extends Page<Group, Place> {
  isOwn: boolean;
}

/**
 * Without data the field is left out altogether instead of being sent as undefined.
 */
const trackExposure = visit('bar_exposure', (data?: string) => ({
  uid: Dadavav.instance.currentLogonUser?.id,
  cv: Dadavav.instance.cv,
  ...(data && { data }),
}));

/** The user's own clubs. If these fit on one page, or can't be loaded, recommended ones follow. */
export class MyClubs extends ClubRows<Place, MyClubsPage> {
  /** After less than a page of own clubs, the recommended ones are loaded at once. */
  protected override readonly enough = PAGE;
  /** The user's own stand first. */
  #ownCount = 0;

  /**
   * Both getters cut the same rows at #ownCount, so they hold together exactly what is loaded.
   */
  get mine() {
    return this.rows.slice(0, this.#ownCount);
  }
  get recommended() {
    return this.rows.slice(this.#ownCount);
  }

  override onInit() {
    super.onInit();
    trackExposure();
  }

  protected override load(place: Place = { of: 'own', start: 0 }) {
    return place.of === 'own' ? this.#loadOwn(place.start) : this.#loadRecommended(place.start);
  }

  async #loadOwn(start: number) {
    const answer = await blindBarAction.getMyBlindDateBar(start, PAGE);
    const page = answer.read(readPage);
    // Before anything is known, a failure here is covered by recommended clubs. Later the failed
    // answer goes back instead, so that a refresh doesn't swap the user's clubs for strangers'.
    if (!page) return this.isKnown ? answer : this.#loadRecommended(0);
    const { items, hasMore } = page;
    // Start 0 with 3 clubs and no more leads on to the recommended ones. Start 0 with 20 and more
    // leads to own clubs from 20; if 5 come then and no more, start isn't 0 and the list ends.
    const next: Place = hasMore ? { of: 'own', start: start + items.length } : { of: 'recommended', start: 0 };
    return { items, next: hasMore || !start ? next : undefined, isOwn: true };
  }

  async #loadRecommended(start: number) {
    const answer = await blindBarAction.getRecommendList(start);
    const page = answer.read(readPage);
    if (!page) return answer;
    const next: Place = { of: 'recommended', start: start + PAGE };
    return { items: page.items, next: page.hasMore ? next : undefined, isOwn: false };
  }

  /**
   * Relies on the rows already containing the new page. Own pages of 20 and 5 move the border to
   * 20, then 25; a recommended page leaves it alone. The reset on a first page matters when that
   * page is a recommended one, as the old border would otherwise count its rows as own.
   */
  protected override took({ isOwn }: MyClubsPage, isFirst: boolean) {
    if (isFirst) this.#ownCount = 0;
    if (!isOwn) return this.#trackRecommended();
    this.#ownCount = this.rows.length;
    if (isFirst) FriendItemManager.setRefreshEventTime('contactMakeWife');
  }

  /**
   * Reports all recommended clubs loaded so far, not just those of the latest page.
   */
  #trackRecommended() {
    const shown = this.recommended.map(({ gid, femaleNum, activeUserNum }) => ({
      bar_id: gid,
      girl_num: femaleNum,
      activeUser_num: activeUserNum,
    }));
    trackExposure(JSON.stringify(shown));
  }
}
