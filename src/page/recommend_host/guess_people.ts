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

type People = Page<RecommendLiveRoom, never> & { strangers: readonly RecommendLiveRoom[] };

/** Who is live now, and others who may please the user. */
export class GuessPeople extends PagedRows<RecommendLiveRoom, never, People> {
  strangers: readonly RecommendLiveRoom[] = [];

  /** A tap while the way into another room is still going on counts for nothing. */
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
        'position ': String(position + 1), // so the server knows it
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
    this.strangers = strangers;
  }

  /** Somebody has come into sight. */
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
