import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Recreate } from '#/api/room/rooms';
import { roomAction } from '#/api/room_action';
import type { Route } from '#/base/navigation';
import { int, record, text } from '#/base/record';
import { PagedRows } from '#/control/paged_rows';
import { trackRoomOpened } from '#/control/track/track_open_room';
import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { enterOwnRoom } from '#/features/room/opening/enter_own_room';
import { RoomOpening } from '#/features/room/opening/room_opening';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav, isMe } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** A room that the user may open: as its owner, or as one of its hosts. */
export interface PartyRoom {
  room: RoomInfo;
  role: 'owner' | 'host';
}

class Cover extends record({ roomPic: text(''), originRoomPic: text(''), auditState: int(0) }) {}

/** The party rooms that the user owns or hosts, and the way into them. */
export class PartyRooms extends PagedRows<PartyRoom> {
  readonly opening: RoomOpening = this.own(
    new RoomOpening({
      create: (recreate) => this.#create(recreate),
      enter: async (answer) => {
        const room = await enterOwnRoom(answer, this.page, (made) => this.#prepare(made));
        if (room) void MatchJoinPoolManager.popPool();
      },
    }),
  );
  /** The room that is being opened. */
  #wanted?: RoomInfo;
  /** Its cover, empty for another user's room. Without an answer, the new room keeps what the server tells with it. */
  #cover?: Cover;

  constructor(readonly page: Route) {
    super();
  }

  protected async load() {
    const answer = await auctionAction.doGetQuickEntryRoomList();
    const items = answer.read(({ owner, host }) => {
      const own = readEach(owner, RoomInfo);
      const hosted = readEach(host, RoomInfo).filter(({ roomId }) => roomId !== own[0]?.roomId);
      return [
        ...own.map((room): PartyRoom => ({ room, role: 'owner' })),
        ...hosted.map((room): PartyRoom => ({ room, role: 'host' })),
      ];
    });
    return items ? { items } : answer;
  }

  protected override idOf({ room, role }: PartyRoom) {
    return `${role} ${room.roomId}`;
  }

  /** Enters a room that runs, and opens any other. */
  async enter(room: RoomInfo) {
    if (room.status === 1) {
      if (!(await jumpToRoom(room, 'quickEntry'))) showToastWidget('进房失败请重试');
      return;
    }
    if (room.roomId !== this.#wanted?.roomId) this.opening.forget(); // the last attempt was for another room
    this.#wanted = room;
    await this.opening.open();
  }

  async #create(recreate: Recreate) {
    if (recreate === Recreate.endOther) this.#wanted = this.opening.unfinished ?? this.#wanted;
    const { roomName, roomType = '', roomPic, creator } = this.#wanted ?? {};
    this.#cover = isMe(creator?.id)
      ? (await roomAction.doGetRoomPic()).read((data) => Cover.fromJson(data))
      : new Cover();
    const options = { roomPic: roomPic || undefined };
    return roomAction.doCreate(
      roomName || creator?.nick || '',
      roomType,
      false,
      creator?.id ?? 0,
      recreate === Recreate.endOther ? recreate : 0, // for party rooms 0 stands for `keepOther`
      options,
    );
  }

  /** Completes the new room's record, and starts the auction of a wish room. */
  async #prepare({ roomInfo }: RoomController) {
    const { roomPic, originRoomPic, auditState } = this.#cover ?? roomInfo;
    Object.assign(roomInfo, { roomPic, originRoomPic, auditState });
    if (roomInfo.roomType !== 'ROOMPLAY') return;
    const { liveId = '', creatorId } = roomInfo;
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    roomInfo.gameType = 'auction';
    if (creatorId !== me) await auctionAction.doUpdateRole('auction', 'add', me, liveId, 'host');
    trackRoomOpened(roomInfo);
    const answer = await auctionAction.doSwitchGame(liveId, 'auction', creatorId);
    if (answer.errorCode !== 0) toastFailure(answer);
  }
}
