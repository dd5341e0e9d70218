import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';

/**
 * What the user is offered for a guest on the mic: move on with both guests or with this one into a room for two,
 * become close friends, meet in a private room, or give something.
 */
export type SeatOffer = 'company' | 'carry' | 'friend' | 'private' | 'gift';

export function offerAt(seat: RoomOnLiveItemController, room: RoomController): SeatOffer | undefined {
  const me = Dadavav.instance.currentLogonUser;
  const user = seat.onLiveUser?.publisher;
  if (!me || !user || me.id === user.id) return;
  const { convertCompanyEntryEnabled, isUseNewTurnPrivate } = DorvZTConfigManager.instance;
  const { creator, creatorId } = room.roomInfo;
  const mayMoveOn =
    room.kind.hasMatchmaker && convertCompanyEntryEnabled && room.convertCompanyController.isHostInWhiteList;
  const isOpposite = me.gender !== user.gender;

  if (mayMoveOn && room.isOwner) return 'company';
  if (!seat.hasFriendWithOnLiveUser) return 'friend';
  if (mayMoveOn && isOpposite && (user.id !== creatorId || creator?.gender !== Gender.male)) return 'carry';
  const isSuitor = me.gender === Gender.male || !!room.checkUserOnLive(me.id);
  return !room.kind.isPrivate && isSuitor && isOpposite && isUseNewTurnPrivate ? 'private' : 'gift';
}
