import { type DatingQueryResponse, datingAction } from '#/api/dating_action';
import { emiter } from '#/base/events';
import { trackHallChatRoomShow, trackHallShowSort } from '#/control/track/track_hall';
import { askForLiveRooms, takeFirstRooms } from '#/features/start/first_rooms';
import { firstViewShown } from '#/features/start/first_view';
import type { SevenKind } from '#/model/dating_hall';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { GloryRanks } from './glory_ranks';
import { KnownPeople } from './known_people';
import { type HallPage, type Occasion, RoomList } from './room_list';
import { SparseRooms } from './sparse_rooms';
import { SpenderRankings } from './spender_rankings';

/** The hall's first list: live rooms, by the areas and ages that the user has chosen. */
export class LiveRooms extends RoomList {
  readonly tab = 'live';
  readonly glory = this.own(new GloryRanks());
  /** How the server has sorted the rooms. */
  sort = '推荐';
  protected override readonly retries = 5;

  override onInit() {
    super.onInit();
    const tellSort = () => trackHallShowSort(this.sort);
    tellSort();
    this.listen('click_dating', tellSort);
    this.listen('back_to_dating', tellSort);
    this.listen('update_user_area_age', () => {
      this.view.current?.toTop();
      void this.refresh({ refreshFlag: 1 });
    });
  }

  protected ask(start: number, occasion: Occasion) {
    return (occasion.timestamp === -1 && takeFirstRooms()) || askForLiveRooms(start, occasion);
  }

  protected override onAnswer({ tagList: [first] }: DatingQueryResponse) {
    if (first) this.sort = first.title ?? '';
  }

  protected override onRenewed() {
    firstViewShown();
    emiter.emit('get-glory-list-data');
    emiter.emit('get_seven_room_status');
  }
}

/** Private rooms: their guest pays by the minute. */
export class PrivateRooms extends SparseRooms {
  readonly tab = 'private';
  readonly rankings = this.own(new SpenderRankings());

  protected ask(start: number, { pullRefresh = 0, refreshFlag = 0, timestamp }: Occasion) {
    return datingAction.doGetPrivateList(start, pullRefresh, refreshFlag, timestamp);
  }

  protected override onRenewed() {
    emiter.emit('get_seven_room_status');
    void this.rankings.load();
  }
}

/** Rooms with seven seats, by kind. */
export class SevenRooms extends SparseRooms {
  readonly tab = 'seven';
  kinds: readonly SevenKind[] = [];
  /** The id of the chosen kind. */
  chosen = 0;

  choose(id: number) {
    if (id === this.chosen) return;
    this.chosen = id;
    void this.refresh(this.pulled);
  }

  protected ask(start: number, { refreshFlag = 0, ...occasion }: Occasion) {
    return datingAction.doGetSevenFriendList(start, refreshFlag, { ...occasion, selectTab: this.chosen });
  }

  protected override onAnswer({ tabsList, currentTab }: DatingQueryResponse) {
    this.kinds = tabsList;
    if (currentTab !== this.chosen) showToastWidget('暂无所选类型，已为您自动推荐');
    this.chosen = currentTab;
  }

  protected override isRecommended({ roomType }: RoomInfo) {
    return roomType === 'LIVE';
  }
}

/** Rooms to chat and to sing in, and where people are whom the user knows. */
export class ChatRooms extends RoomList {
  readonly tab = 'chat';
  readonly people = this.own(new KnownPeople(10));
  protected override readonly pulled = { pullRefresh: 1, refreshFlag: 1, timestamp: 0 };
  /** Rooms that all pages have brought so far. */
  #count = 0;

  protected ask(start: number, { pullRefresh = 0, refreshFlag = 0, timestamp }: Occasion) {
    if (pullRefresh) void this.people.refresh();
    return datingAction.doGetChatRoomList(start, pullRefresh, refreshFlag, timestamp);
  }

  protected override took(page: HallPage, isFirst: boolean) {
    super.took(page, isFirst);
    if (isFirst) this.#count = 0;
    for (const { room } of page.items) trackHallChatRoomShow(room, ++this.#count);
  }
}
