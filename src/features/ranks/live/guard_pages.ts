import type { ApiResponse } from '#/api/api_common';
import { learn } from '#/base/learn';
import { type Page, PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import type { OnLiveUserLiveRank } from '#/model/on_live_user_rank';
import { GiftRankUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';
import type { GuardBoard } from './live_ranks_feature';

/** The pages of that list. They also go into the rank that the seats show. */
export class GuardPages extends PagedRows<GiftRankUser, number, GuardPage> {
  readonly board: GuardBoard;

  constructor(
    readonly room: RoomController,
    readonly rank: OnLiveUserLiveRank,
  ) {
    super();
    this.board = room.liveRanks.openBoard(rank.uid);
  }

  protected override idOf = ({ uid }: GiftRankUser) => uid;

  async load(start = 0): Promise<GuardPage | ApiResponse> {
    const { liveId } = this.room.roomInfo;
    const page = await learn(this.room.liveRanks, this.#ask(start), (page) => {
      if (!('items' in page)) return;
      if (!start) this.rank.clear();
      this.rank.take(page.diamonds, page.items);
    });
    return liveId === this.room.roomInfo.liveId ? page : this.load(); // a new broadcast has begun
  }

  async #ask(start: number): Promise<GuardPage | ApiResponse> {
    const answer = await this.board.load(start);
    const { has_more, total_diamond } = answer.json;
    const page = answer.read((list: unknown) => ({
      items: readEach(list, GiftRankUser),
      next: has_more === 1 && Array.isArray(list) ? start + list.length : undefined,
      diamonds: Number(total_diamond ?? 0),
    }));
    return page ?? answer;
  }
}

interface GuardPage extends Page<GiftRankUser, number> {
  diamonds: number;
}
