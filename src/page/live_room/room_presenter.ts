import { Logger } from '#/base/logger';
import type { RoomInfo } from '#/model/room';

/** The page of a live room, from its beginning to its end. */
interface LivingRoom {
  readonly roomInfo: RoomInfo;
  /** It is the only one: it may enter its room. */
  onRoomStateReady(): void;
}

let living: LivingRoom[] = [];

/** While the user swipes from one live room to the next, the pages of both are alive. Only one that is alone enters. */
export const RoomPresenter = {
  onRoomInitState(page: LivingRoom) {
    living = [...living, page];
    tell('onRoomInitState', page);
  },

  onRoomDispose(page: LivingRoom) {
    living = living.filter((other) => other !== page);
    tell('onRoomDispose', page);
  },

  /** For the beginning of a new row of rooms. */
  clearState() {
    living = [];
  },
};

function tell(event: string, { roomInfo }: LivingRoom) {
  Logger.info(`${event}: livingRooms.length = ${living.length}, room_id = ${roomInfo.roomId}`);
  const [only] = living;
  if (living.length === 1) only?.onRoomStateReady();
}
