import { maidianApi } from '#/api/maidian';
import { recommendAction } from '#/api/recommend_action';
import { emiter } from '#/base/events';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { type Page, PagedRows } from '#/control/paged_rows';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { type RecommendLiveRoom, RoomInfo } from '#/model/room';
import { ActionTokenUtil } from '#/utils/action_token_util';

const WAY = 'guess_pendant';

/** Two cards that stand side by side, or a single last one. */
export type Pair = readonly RecommendLiveRoom[];
type People = Page<RecommendLiveRoom, never> & { strangers: readonly RecommendLiveRoom[] };

/** Recommended users who are live now, and further ones. */
export class GuessPeople extends PagedRows<RecommendLiveRoom, never, People> {
  /** The further ones. */
  pairs: readonly Pair[] = [];

  /** Enters the user's live room, or opens their page. Taps are ignored while a room is being entered. */
  readonly open = this.own(
    new Act(async (entry: RecommendLiveRoom, position: number, look: 'row' | 'card') => {
      const { tag, user } = entry;
      if (user.liveinfo?.state !== 1) return void jumpUtil.jumpToUserDataPage(user);
      const { roomId, liveId, roomType } = user.liveinfo;
      const actionToken = ActionTokenUtil.getRoomActionToken(WAY);
      const room = new RoomInfo({ roomId, liveId, roomType });
      await jumpToRoom(room, WAY, { actionToken });
      if (room.isOver) user.liveinfo = undefined;
      this.update();
      const isRow = look === 'row';
      maidianApi.upload('guess_list_click', 'click', {
        'position ': String(position + 1), // the server's keys end in a blank
        label: isRow ? tag : '0',
        type: isRow ? '1' : '2',
      });
    }),
  );

  protected override idOf({ user }: RecommendLiveRoom) {
    return user.id;
  }

  protected override async load() {
    const answer = await recommendAction.doGetRecommendList(0);
    if (answer.errorCode !== 0) return answer;
    emiter.emit('recommend_live_room_refresh', answer);
    return { items: answer.roomList, strangers: answer.strangerRoomList };
  }

  protected override took({ strangers }: People) {
    this.pairs = strangers.flatMap((_, i) => (i % 2 ? [] : [strangers.slice(i, i + 2)]));
  }

  /** Tells the statistics that the user has seen an entry. */
  readonly shown = ({ tag, user }: RecommendLiveRoom, position: number) => {
    const { liveId, roomId } = user.liveinfo ?? {};
    const room = roomId && {
      new_action_token: ActionTokenUtil.getRoomActionToken(WAY),
      live_id: liveId,
      room_id: roomId,
    };
    maidianApi.upload('guess_card_show', 'click', {
      'position ': String(position + 1),
      label: tag,
      type: '1',
      ...(room || {}),
    });
  };
}
