import {
  at,
  type Fields,
  field,
  flat,
  given,
  int,
  isMap,
  jsonText,
  list,
  map,
  member,
  needed,
  nested,
  ReadError,
  record,
  text,
} from '#/base/record';
import { gradient } from './decoration';
import { Gender } from './gender';
import { GiftModel } from './gift';
import { UserBase } from './user_base';

/**
 * Banners that slide across whatever page is shown, told apart by `type`. `fromJson` reads the extra of the system
 * message that asks for one.
 */
const banner = <T extends string, F extends Fields>(type: T, fields: F) =>
  record({ type: given<T>(type), isPlaying: given(false), queuedAt: given(0), ...fields });

/** A user from an extra's keys that begin with `part`: "sender_id", "sender_name", … */
function person(part: string, otherwise: Partial<UserBase> = {}) {
  const told = record({
    uid: at(`${part}_id`, int()),
    nick: at(`${part}_name`, text()),
    portrait: at(`${part}_avatar`, text()),
    gender: at(`${part}_gender`, member(Gender)),
  });
  const read = (extra: unknown): UserBase | undefined => {
    const known: Partial<UserBase> = told.fromJson(extra);
    return new UserBase({ gender: Gender.unknown, ...otherwise, ...known });
  };
  return flat(needed(field(read, undefined)));
}

const gift = jsonText(nested(() => GiftModel));

/** Where the banner's button leads: 0 to a room, 1 to a club, 2 to a user. */
const scene = { sceneType: int(), sceneMap: at('scene_value', jsonText(map())) };

export class GlobalFloatMsgSendGift extends banner('sendGiftMsg', {
  user: person('sender'),
  gift,
  recipient: person('recipient'),
  ...scene,
}) {}

export class GlobalFloatMsgRecharge extends banner('rechargeMsg', {
  user: person('recharge_user'),
  rechargeAmount: int(),
}) {}

/** A user became a matchmaker. */
export class GlobalFloatMsgPromotion extends banner('promotionMsg', {
  user: person('promotion_user'),
}) {}

export class GlobalFloatMsgTakeFund extends banner('takeFundMsg', {
  user: person('user'),
  /** In yuan. */
  fund: int(),
}) {}

export class GlobalFloatMsgBecameLovers extends banner('becameLoversMsg', {
  user: person('female_user', { gender: Gender.female }),
  partner: person('male_user', { gender: Gender.male }),
  /** 0 is an ordinary couple. */
  loverType: int(),
}) {}

export class GlobalFloatMsgBecameGuard extends banner('becameGuardMsg', {
  user: person('guard_user'),
  target: person('to_user'),
}) {}

export class GlobalFloatMsgInviteReward extends banner('inviteReward', {
  user: person('inviter'),
  invitee: person('invitee'),
  rewardGift: at('gift', gift),
  /** 1: the inviter gets it, 2: the invitee. */
  rewardRole: at('reward_type', int()),
}) {}

export class GlobalFloatMsgShareReward extends banner('shareReward', {
  user: person('user'),
  content: at('share_type_name', text()),
  rewardType: int(),
  rewardName: text(),
  rewardCount: int(),
}) {}

export class GlobalFloatMsgCompleteWishList extends banner('completeWishList', {
  user: person('creator'),
  finisher: person('finisher'),
  giftIcon: text(),
  ...scene,
}) {}

export class GlobalFloatMsgHotPushCard extends banner('userHotPushCard', {
  user: person('user'),
  content: text(),
  highLightText: text(),
  buttonText: at('jump_text', text()),
  ...scene,
}) {}

export class GlobalFloatMsgLottery extends banner('lotteryMsg', {
  user: person('user'),
  gift,
  ...scene,
}) {}

export class GlobalFloatMsgTreasureBox extends banner('treasureBox', {
  user: person('sender'),
  gift,
  ...scene,
}) {}

const nobody = { uid: 0, nick: '', portrait: '' };

const real = field((value) => {
  const number = String(value).trim() ? Number(value) : Number.NaN;
  if (Number.isNaN(number)) throw ReadError.expected('a number', value);
  return number;
}, 0);

export class GlobalFloatMsgUserActivityResult extends banner('userActivityResult', {
  user: person('active_user', nobody),
  icon: at('activity_icon', text('')),
  /** In design units. */
  iconWidth: at('activity_icon_width', int(30)),
  targetUser: person('target_user', nobody),
  content: at('active_msg', text('')),
  resultText: at('active_reward', text('')),
  rewardIcon: at('active_reward_icon', text('')),
  jumpUri: text(''),
  jumpText: text(''),
  /** 1 shows the user's avatar in place of the icon. */
  iconType: at('ui_style', int(0)),
  bgColors: list(int(), []),
  bgStops: list(real, []),
  bgBegin: int(2),
  bgEnd: int(8),
  prefix: at('activity_prefix', text('')),
}) {
  get background() {
    return gradient(this.bgColors, this.bgStops, this.bgBegin, this.bgEnd);
  }
}

/** The app's own warning of fraud; `user` is the logged-in one. */
export class GlobalFloatMsgPreventFraud extends banner('preventFraud', {
  user: given<UserBase>(),
}) {}

export type GlobalFloatMsgBase =
  | GlobalFloatMsgBecameGuard
  | GlobalFloatMsgBecameLovers
  | GlobalFloatMsgCompleteWishList
  | GlobalFloatMsgHotPushCard
  | GlobalFloatMsgInviteReward
  | GlobalFloatMsgLottery
  | GlobalFloatMsgPreventFraud
  | GlobalFloatMsgPromotion
  | GlobalFloatMsgRecharge
  | GlobalFloatMsgSendGift
  | GlobalFloatMsgShareReward
  | GlobalFloatMsgTakeFund
  | GlobalFloatMsgTreasureBox
  | GlobalFloatMsgUserActivityResult;

export type GlobalFloatMsgType = GlobalFloatMsgBase['type'];

/** The remote setting that keeps banners to some pages. */
export class MarqueeToastShowModel extends record({
  onoff: int(),
  showWhiteList: list(text(''), []),
}) {
  /** Nothing where the setting is incomplete. */
  static fromMap(json: unknown): MarqueeToastShowModel | undefined {
    if (!isMap(json) || json.onoff == null) return;
    const setting = MarqueeToastShowModel.fromJson(json);
    return setting.showWhiteList.length ? setting : undefined;
  }

  hidesBannersOn(page: string) {
    return this.onoff === 1 && page !== '' && !this.showWhiteList.includes(page);
  }
}
