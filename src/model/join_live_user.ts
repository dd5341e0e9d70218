import { at, extend, type Field, given, int, mapOf, nested, text } from '#/base/record';
import { notInherited, UserInfo } from './user';

/** A guest on a seat of a room, as the room record tells. */
export class JoinLiveUser extends extend(
  UserInfo,
  {
    streamId: at('streamId', text('')),
    /** End of the guest's link card in seconds; 0 without an end. */
    endTime: int(0),
    seat: given<number | undefined>(),
  },
  notInherited,
  'id',
) {}

/** The guests by seat. In a room for three, 1 is the woman's seat and 2 the man's. */
type LinkUserSlots = Record<number, JoinLiveUser>;

const guests = mapOf(nested(() => JoinLiveUser));

/** Leaves out whatever is no seat, and a seat that no user has. */
export const linkUserSlots = {
  ...guests,
  read(value) {
    const slots: LinkUserSlots = {};
    for (const [key, user] of Object.entries(guests.read(value))) {
      const seat = Number.parseInt(key, 10);
      if (!user || Number.isNaN(seat)) continue;
      user.seat = seat;
      slots[seat] = user;
    }
    return slots;
  },
} as Field<LinkUserSlots>;
