import { bool, int, list, nested, record, text } from '#/base/record';
import { Dadavav } from './dadavav';

export const photos = list(text(), []);

export class Vip extends record({
  /** 1 while the subscription runs. */
  status: int(0),
  startline: int(0),
  deadline: int(0),
  autoRenewStatus: int(0),
  autoRenewDuration: text(''),
  autoRenewAmount: int(0),
}) {}

export class VipInfoModel extends record({
  vip: nested(() => Vip),
  svip: nested(() => Vip),
}) {}

/** Privacy switches, each 1 while on. */
export class HideInfo extends record({
  hideBroadcastRecharge: int(0),
  hideBroadcastGuard: int(0),
  hideBroadcastGift: int(0),
  hideRank: int(0),
  hideLover: int(0),
  hideGuard: int(0),
  hideSelf: int(0),
  guardUser: int(0),
  hideInvitePop: int(0),
}) {}

export class FaceInfo extends record({
  /** 1: certified as a real person. */
  reality: int(),
  score: int(),
}) {}

export class UserLevelInfo extends record({
  currentValue: int(),
  level: int(),
  nextDiff: int(),
  total: int(),
  levelLabel: text(),
  privilegeMedal: text(),
  pUnlockNum: int(),
}) {}

export class UserNobleInfo extends record({
  noble: int(0),
  privilege: int(0),
}) {}

/** The server's numbers for the review of a voice signature; any other means that it is under way. */
export const [VOICE_UNKNOWN, VOICE_APPROVED, VOICE_REFUSED] = [-1, 1, 2];

/** The recorded voice signature. */
export class UserVoiceInfo extends record({
  voiceSignature: text(''),
  voiceAuditStatus: int(VOICE_UNKNOWN),
  voiceDuration: int(0),
  voiceMd5: text(''),
  voiceFileSize: int(0),
}) {}

/** What waits for review. */
export class AuditProfile extends record({
  auditPortrait: text(),
  friendVoice: text(),
}) {}

/** The latest moment. */
export class UserFeedModel extends record({
  feedId: int(),
  uid: int(),
  albums: list(text()),
}) {}

/** The pretty number, shown in place of the id when `numberType` is neither 0 nor 1 and `useStatus` isn't 0. */
export class UserUidInfo extends record({
  niceNumber: int(0),
  numberType: int(0),
  endTime: int(0),
  useStatus: int(0),
}) {}

/** Between a woman and a man. */
export class IntimacyInfo extends record({
  level: int(0),
  score: int(0),
  isDrawReward: bool(false),
  /** In seconds. */
  rewardExpireAt: int(0),
  isPlayAnimate: bool(false),
  femaleWechatStatus: int(1),
  maleWechatStatus: int(1),
  isCurrentDrawReward: bool(false),
}) {
  get rewardValid() {
    return this.rewardExpireAt > 0 && Dadavav.instance.getServerTimestampInSeconds() < this.rewardExpireAt;
  }
}
