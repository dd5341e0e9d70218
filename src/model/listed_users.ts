import { at, every, extend, int, text } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { notInherited, UserInfo } from './user';

const DAY = 86_400_000;

/** A user who was on the current user's mic. */
export class JoinLiveRecord extends extend(
  UserInfo,
  {
    labels: every(text(''), []),
    /** In milliseconds, 0 for none. */
    lastActivityTimer: at('last_activity_time', int(0)),
    /** 1 for a turn that counts. */
    effectLivePeople: int(0),
  },
  notInherited,
  'id',
) {
  /** "7天未活跃" for instance; empty for a user who was here within three days. */
  get lastActivityTime() {
    const days =
      this.lastActivityTimer && (Dadavav.instance.getServerTimestampInMilliseconds() - this.lastActivityTimer) / DAY;
    const passed = [30, 7, 3].find((limit) => days >= limit);
    return passed ? `${passed}天未活跃` : '';
  }
}

/** One of the two in a companion call. */
export class CompanyUser extends extend(UserInfo, { streamId: text('') }, notInherited) {}

/** A friend, a fan, or a user whom the current one follows. */
export class FriendUserModel extends extend(
  UserInfo,
  {
    intro: text(''),
    lastLoginTimer: at('last_login_time', int(0)),
    /** 1 while the contact is new. */
    newMark: int(0),
  },
  notInherited,
) {}

/** A user who likes the current one. */
export class LikedMeUser extends extend(
  UserInfo,
  {
    /** What came with the like. */
    likeText: text(''),
    likeTime: int(0),
    lastLoginTimer: at('last_login_time', int(0)),
  },
  notInherited,
  'id',
) {}

/** A user who likes the current user's marriage card. */
export class CardAdmirer extends extend(UserInfo, { belikedTimeDesc: text('') }, notInherited, 'id') {}

export class PlayRoomUser extends extend(UserInfo, { isOwner: int(0), isHost: int(0) }, notInherited, 'id') {}

/** A user whom a host can invite to the mic. */
export class RoomInviteUser extends extend(
  UserInfo,
  {
    labels: every(text(''), []),
    /** In milliseconds; until then no other invitation reaches the user. */
    inviteCoolDeadline: int(0),
  },
  notInherited,
  'id',
) {}
