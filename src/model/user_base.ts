import { bool, extend, initially, int, member, nested, record, text } from '#/base/record';
import { Gender } from './gender';
import { InRoomInfo, LiveInfoModel } from './live_info';
import type { UserInfo } from './user';
import { FaceInfo, HideInfo, UserLevelInfo, UserNobleInfo, VipInfoModel } from './user_details';

/** The age of users who haven't told it. */
export const UNKNOWN_AGE = 999;

/** What is needed to show a user. */
export class UserBase extends record(
  {
    uid: initially(undefined, int(0)),
    nick: initially(undefined, text('')),
    portrait: initially(undefined, text('')),
    portraitFrame: text(''),
    gender: initially(undefined, member(Gender)),
    age: int(UNKNOWN_AGE),
    realAge: int(UNKNOWN_AGE),
    /** 1 is a matchmaker. */
    role: int(0),
    roleLevel: int(0),
    location: text(''),
    hometown: text(''),
    height: int(0),
    weight: int(0),
    education: text(''),
    profession: text(''),
    friendLocations: text(''),
    friendAges: text(''),
    friendHeights: text(''),
    friendWeights: text(''),
    friendEducations: text(''),
    friendSalaries: text(''),
    userFlag: int(0),
    homeFlag: int(0),
    isSecret: int(0),
    alinestatus: int(1),
    liveinfo: nested(() => LiveInfoModel),
    inRoomInfo: nested(() => InRoomInfo),
    vipInfo: nested(() => VipInfoModel),
    hideInfo: nested(() => HideInfo),
    faceInfo: nested(() => FaceInfo),
    levelInfo: nested(() => UserLevelInfo),
    nobleInfo: nested(() => UserNobleInfo),
    numberType: initially(undefined, int(0)),
    niceNumber: initially(undefined, int(0)),
    endTime: initially(undefined, int(0)),
    useStatus: initially(undefined, int(0)),
  },
  'uid',
) {
  static fromUser(user: UserInfo): UserBase {
    return new UserBase({
      ...profileOf(user),
      uid: user.id,
      portraitFrame: user.avatarFrameUrl,
      homeFlag: user.isHome,
    });
  }
}

const profile = [
  'nick',
  'portrait',
  'gender',
  'age',
  'realAge',
  'role',
  'roleLevel',
  'location',
  'hometown',
  'height',
  'weight',
  'education',
  'friendLocations',
  'friendAges',
  'friendHeights',
  'friendWeights',
  'friendEducations',
  'friendSalaries',
  'userFlag',
  'alinestatus',
  'liveinfo',
  'inRoomInfo',
  'hideInfo',
  'faceInfo',
  'levelInfo',
  'nobleInfo',
] as const;

/** What the full and the compact record take from each other. */
export const profileOf = <U extends Pick<UserBase, (typeof profile)[number]>>(user: U) =>
  Object.fromEntries(profile.map((name) => [name, user[name]])) as Pick<U, (typeof profile)[number]>;

const compact = ['inRoomInfo', 'numberType', 'niceNumber', 'endTime', 'useStatus'] as const;

export class Lover extends extend(UserBase, { level: initially(undefined, int(1)) }, compact, 'uid') {}

/** A row of a room's gift rank or guard list. */
export class GiftRankUser extends extend(
  UserBase,
  { diamond: initially(undefined, int(0)), isAngelGuard: initially(undefined, int(0)) },
  compact,
) {}

/** A member of a club, or an applicant. */
export class CornerUser extends extend(
  UserBase,
  {
    /** 2 the owner, 1 an administrator, 0 a member. */
    groupRole: int(0),
    applyTime: int(0),
    /** In milliseconds. */
    lastLoginTime: int(0),
  },
  compact,
  'uid',
) {}

/** An exclusive member of the logged-in matchmaker. */
export class MatchmakerUserVipModel extends extend(
  UserBase,
  {
    isOnline: bool(false),
    activityTime: int(0),
    activityFlag: text(''),
    /** End of the membership in seconds. */
    expire: int(0),
  },
  compact,
) {}

/** A matchmaker, and the logged-in user's exclusive membership with her. */
export class UserVipModel extends extend(
  UserBase,
  {
    /** End of the membership in seconds. */
    expire: int(0),
    /** Free minutes left on the mic in her exclusive rooms. */
    duration: int(0),
    /** Free turns left on the mic in her public rooms. */
    num: int(0),
    exist: bool(false),
  },
  compact,
) {}
