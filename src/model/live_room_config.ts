import { at, given, ifAny, int, list, listOf, nested, record, text } from '#/base/record';
import { UserInfo } from './user';

/** A gift that a prompt offers. */
export class LiveRoomConfigGiftModel extends record({
  id: int(0),
  title: text(''),
  desc: text(''),
  icon: text(''),
  bundle: text(''),
  bundleName: text(''),
  /** In diamonds. */
  price: int(0),
  bundleSize: int(0),
  bundleMd5: text(''),
  giftAnimation: int(0),
  giftName: at('name', text('')),
}) {}

/** When a room prompts a guest or a viewer to send a gift. */
export class LiveRoomConfigModel extends record({
  giftList: list(nested(() => LiveRoomConfigGiftModel)),
  /** Seconds before the prompt; 0 or less shows none. */
  delayDuration: int(0),
  /** How often it is shown at most. */
  count: int(0),
}) {}

export class JoinRoomConfigModel extends record({
  /** 0: accepting an automatic invitation leads to the mic at once, otherwise to an application. */
  autoInviteFlag: int(0),
  /** For men on the mic. */
  linkUserConfig: nested(() => LiveRoomConfigModel),
  /** For men who watch. */
  roomUserConfig: nested(() => LiveRoomConfigModel),
}) {}

/** The card of an activity, shown over the room and then among its messages. Colours are ARGB. */
export class LiveRoomActivityModel extends record({
  title: text(''),
  tag: text(''),
  content: text(''),
  bottomBtnIcon: text(''),
  bgBegin: int(0xff009efe),
  bgEnd: int(0xffdb00ff),
  uri: text(''),
  dismissSecond: int(5),
  /** In design units, as `height` and `radius`. */
  width: given(264.5),
  height: given(110),
  radius: given(11.5),
}) {}

/** Users ranked on a card among a room's messages. */
export class PublicScreenRankModel extends record({
  rankList: ifAny(listOf(() => UserInfo)),
  rankJumpType: int(),
  rankJumpUrl: text(),
  userJumpType: int(),
}) {}

/** An entry shown over an embedded web page. */
export class EmbedPageRecommendItem extends record({
  id: int(0),
  title: text(''),
  icon: text(''),
  jumpType: int(0),
  jumpUrl: text(''),
  /** In seconds, as `endTime`; it is shown from the one to the other, both included. */
  startTime: int(0),
  endTime: int(0),
  tips: text(''),
  track: text(''),
}) {
  isShownAt(seconds: number) {
    return this.startTime <= seconds && seconds <= this.endTime;
  }
}
