import type { ApiResponse } from '#/api/api_common';
import { type Page, PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import type { OnLiveUserLiveRank } from '#/model/on_live_user_rank';
import { GiftRankUser } from '#/model/user_base';
import { readEach } from '#/utils/read_each';
import type { GuardBoard } from './live_ranks_feature';

/** The pages of a user's billboard. They also go into the rank that the seat shows. */
export class GuardPages extends PagedRows<GiftRankUser> {
  readonly board: GuardBoard;

  constructor(
    room: RoomController,
    readonly rank: OnLiveUserLiveRank,
  ) {
    super();
    this.board = room.liveRanks.openBoard(rank.uid);
  }

  protected override idOf = ({ uid }: GiftRankUser) => uid;

  async load(start = 0): Promise<GuardPage | ApiResponse> {
    const answer = await this.board.load(start);
    const { has_more, total_diamond } = answer.json;
    const page = answer.read((list: unknown) => ({
      items: readEach(list, GiftRankUser),
      next: has_more === 1 && Array.isArray(list) ? start + list.length : undefined,
    }));
    if (!page) return answer;
    if (!start) this.rank.clear();
    this.rank.take(Number(total_diamond ?? this.rank.receivedDiamond), page.items);
    return page;
  }
}

type GuardPage = Page<GiftRankUser, number>;
