import { at, initially, int, list, member, nested, raw, record, secret, text } from '#/base/record';
import { ActivityResource } from './activity_resource';
import { Dadavav } from './dadavav';
import { ActivityAvatarFrameImageItem } from './decoration';
import { MatchmakerEvaluationModel } from './evaluation';
import { Gender } from './gender';
import { WeeklyGiftRank } from './gift_rank';
import { InRoomInfo, LiveInfoModel } from './live_info';
import { spans } from './rich_text';
import { Lover, profileOf, UNKNOWN_AGE, UserBase } from './user_base';
import {
  AuditProfile,
  FaceInfo,
  HideInfo,
  photos,
  UserFeedModel,
  UserLevelInfo,
  UserNobleInfo,
  UserUidInfo,
  UserVoiceInfo,
  VipInfoModel,
} from './user_details';

interface PersonalityTag {
  name?: string;
  /** 1 while chosen. */
  checked?: number;
}

/** The version of a profile that a message carries in full. Older apps send less. */
export const COMPLETE = 4;
const FROM_SERVER = 10_004;

export class UserInfo extends record({
  id: int(0),
  session: secret(text()),
  registerTime: initially(undefined, text('')),
  nick: text(''),
  recommendUid: int(0),
  description: text(''),
  relationTag: int(0),
  score: int(0),
  portrait: text(''),
  portraitFrame: text(''),
  advantage: text(''),
  advantageIcon: text(''),
  albums: photos,
  gender: initially(undefined, member(Gender)),
  birth: initially(undefined, text('')),
  age: int(UNKNOWN_AGE),
  realAge: int(UNKNOWN_AGE),
  /** 1 is a matchmaker. */
  role: int(0),
  roleLevel: int(0),
  profession: text(''),
  hometown: text(''),
  location: text(''),
  rcToken: secret(text()),
  height: int(0),
  weight: int(0),
  education: text(''),

  friendLocations: text(''),
  friendHometown: text(''),
  friendAges: text(''),
  friendHeights: text(''),
  friendWeights: text(''),
  friendEducations: text(''),
  friendSalaries: text(''),
  carRequire: text(''),
  houseRequire: text(''),
  smokeRequire: text(''),
  liquorRequire: text(''),
  friendMarriageStatus: text(''),
  friendMarriagePlan: text(''),

  isLike: int(0),
  userStage: int(0),
  hnStage: int(0),
  authStage: int(0),
  /** In milliseconds, as `lastLoginTimer`. */
  visitorTime: int(0),
  name: text(''),
  /** 0 online, 1 or 2 lately, -1 not set: then `onlineStatus` tells. */
  alinestatus: int(-1),
  portraitCheck: int(0),
  msgComplete: int(0),
  /** 1 while the portrait is the default picture. */
  defaultPortrait: initially(0, int(1)),
  vipInfo: nested(() => VipInfoModel),
  hideInfo: nested(() => HideInfo),
  faceInfo: nested(() => FaceInfo),
  liveinfo: nested(() => LiveInfoModel),
  inRoomInfo: nested(() => InRoomInfo),
  privilegeLevel: int(0),
  lover: nested(() => Lover),
  guardWho: nested(() => UserBase),
  lastWeeklyGiftRank: nested(() => WeeklyGiftRank),
  currentWeeklyGiftRank: nested(() => WeeklyGiftRank),
  isSecret: int(0),
  feed: nested(() => UserFeedModel),
  levelInfo: nested(() => UserLevelInfo),
  nobleInfo: nested(() => UserNobleInfo),
  matchmakerEvaluation: nested(() => MatchmakerEvaluationModel),
  onlineStatus: int(-1),
  distance: text(''),

  friendVoice: text(''),
  monthlyIncome: text(''),
  marriageStatus: text(''),
  marriagePlan: text(''),
  carStatus: text(''),
  houseStatus: text(''),
  voiceInfo: nested(() => UserVoiceInfo),
  personalityTag: list(raw<PersonalityTag>(), []),
  token: secret(text('')),
  isPerfection: int(0),
  visitorTimes: int(0),
  sellTime: int(0),
  bidTime: int(0),
  selfIntroduce: text(''),
  friendIntroduce: text(''),
  /** See `UserFlag`. */
  userFlag: int(0),
  isHome: int(0),
  isSameCity: int(0),
  auditProfile: nested(() => AuditProfile),
  highQuality: int(0),
  incomeTag: text(''),
  activityResource: at(
    'activityResource',
    nested(() => ActivityResource),
  ),
  isFollow: int(0),
  lastLoginTimeTag: text(''),
  feedCount: int(0),
  lastLoginTimer: at('last_login_time', int(0)),
  conditionText: text(''),
  conditionType: initially(0, int(-1)),
  niceNumberData: nested(() => UserUidInfo),
  msgInfo: spans,
  recommendScore: int(0),
}) {
  /** The layout's version that a chat message told of its sender; -1 for a user who came otherwise. */
  localUserVer = -1;

  /** The rest has to be loaded before the user is shown in full: see `canUsedDirectly`. */
  static fromUserBase(base: UserBase): UserInfo {
    const user = new UserInfo({
      ...profileOf(base),
      id: base.uid ?? 0,
      nick: base.nick ?? '',
      portrait: base.portrait ?? '',
      portraitFrame: base.portraitFrame,
      isHome: base.homeFlag,
      vipInfo: base.vipInfo,
    });
    user.setLocalUserVersion(0);
    return user;
  }

  setLocalUserVersion(version = -1) {
    this.localUserVer = version;
  }

  /** The higher, the more is known of the user. Records from the server have all. */
  get version() {
    return this.localUserVer < 0 ? FROM_SERVER : this.localUserVer;
  }

  /** False for a record from an older app's message or from a compact record: load the user from the server. */
  get canUsedDirectly() {
    return this.version >= COMPLETE;
  }

  /** A member of the nobility who hides in rooms. */
  get isHidingNoble() {
    return (this.nobleInfo?.noble ?? 0) > 0 && this.hideInfo?.hideSelf === 1;
  }

  get hasEnterRoomVehicle() {
    return !!this.activityResource?.resourceSet?.luxury[0];
  }

  get hasEnterRoomEffect() {
    return !!this.activityResource?.resourceSet?.effect[0];
  }

  get avatarFrameUrl() {
    const frame = this.activityResource?.resourceSet?.frame[0];
    return (frame instanceof ActivityAvatarFrameImageItem && frame.url) || this.portraitFrame;
  }

  get isAvatarInReview() {
    return !!this.auditProfile?.auditPortrait;
  }

  /** A portrait that has passed review. */
  get hasOwnPortrait() {
    return this.defaultPortrait === 0 && !this.isAvatarInReview;
  }

  /** No portrait yet, and none under review. */
  get lacksPortrait() {
    return this.defaultPortrait === 1 && !this.isAvatarInReview;
  }

  get isHighLevelUser() {
    return (this.levelInfo?.level ?? 0) >= 25;
  }

  /** How long ago the user was last here, "3天前" for instance; empty within the last minute. */
  get lastLoginTime() {
    if (this.lastLoginTimer <= 0) return '';
    const minutes = Math.trunc((Dadavav.instance.getServerTimestampInMilliseconds() - this.lastLoginTimer) / 60_000);
    const [hours, days] = [Math.trunc(minutes / 60), Math.trunc(minutes / 1440)];
    if (days > 0) return `${Math.min(days, 30)}天前`;
    if (hours > 0) return `${hours}小时前`;
    return minutes > 0 ? `${minutes}分钟前` : '';
  }

  get getPersonalityTags() {
    return this.personalityTag.map((tag) => tag?.name ?? '');
  }

  get getCheckPersonalityTag() {
    return this.personalityTag.findLast((tag) => tag?.checked === 1)?.name ?? '';
  }

  getGuardWhoTag() {
    return shownNick(this.guardWho);
  }

  getLoverTag() {
    return this.lover?.level === undefined ? '' : shownNick(this.lover);
  }
}

const shownNick = (user?: UserBase) => (user?.nick?.trim() ? user.nick : '');

/** What the records made from a user neither read nor write. */
export const notInherited = [
  'inRoomInfo',
  'conditionText',
  'conditionType',
  'isFollow',
  'lastLoginTimeTag',
  'feedCount',
  'lastLoginTimer',
  'niceNumberData',
  'msgInfo',
  'recommendScore',
] as const;
