/*
 * Turns broadcasts to the whole app into banners. They arrive through a room of the message
 * service or over the long connection; each way in checks and decodes its message and hands it to
 * `receiveBroadcast`, which reports it, filters it and reads a banner by its ctrl number. Both
 * channels are reported but only the configured one shows banners, so a broadcast sent over both
 * appears once. Connection state and the choice of channel come from
 * `Inbox.slots.globalBroadcast`, and until that is filled nothing is handled.
 */
import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { ClassOf, Json } from '#/base/record';
import { settings } from '#/config/settings';
import { Activity, DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import {
  type GlobalFloatMsgBase,
  GlobalFloatMsgBecameGuard,
  GlobalFloatMsgBecameLovers,
  GlobalFloatMsgCompleteWishList,
  GlobalFloatMsgHotPushCard,
  GlobalFloatMsgInviteReward,
  GlobalFloatMsgLottery,
  GlobalFloatMsgPromotion,
  GlobalFloatMsgRecharge,
  GlobalFloatMsgSendGift,
  GlobalFloatMsgShareReward,
  GlobalFloatMsgTakeFund,
  GlobalFloatMsgTreasureBox,
  GlobalFloatMsgUserActivityResult,
} from '#/model/global_float_msg';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { OUTDATED, queueBanner } from './banner_queue';
import { CtrlContent, decodeCustomMessageContent } from './contents';
import { SystemMessageCtrlType as Kind } from './ctrl_types';
import { type BroadcastChannel, Inbox } from './inbox';

/** In milliseconds: the arrival of older broadcasts isn't reported. */
const REPORTED = 2 * 60_000;

/** A broadcast that came through the message service, in the room for the whole app. */
export async function receiveSysRoomMessage(message: ImMessage, offline: boolean) {
  const isOfTheHouse = settings.serverAccounts.includes(Number(message.senderUserId));
  // The sender is checked first, so a message from an ordinary user never reaches
  // `verifyResetRCConnect`. A message of the house in a live room fails on the second check.
  if (!isOfTheHouse || !Inbox.slots.globalBroadcast?.verifyResetRCConnect(message))
    return Logger.warning(`${message.senderUserId} may not broadcast in ${message.targetId}`);
  // Stays below the check above, because an offline message also tells `verifyResetRCConnect` that
  // the user is in the system room.
  if (offline) return Logger.info('handle sys room ctrl msg offline, skip it.');
  if (message.content instanceof CtrlContent) await receiveBroadcast(message.content, 'rc');
}

/** A broadcast that came through the long connection, as the JSON text of an object. */
export async function receiveConnMessage(text: string) {
  // The `await` within this block matters: without it, an error while a banner is read would
  // escape the catch as a rejected promise.
  try {
    const { objectname, ...map } = JSON.parse(text);
    // Another object name makes this false, which the `instanceof` below turns away together with
    // content of other types.
    const content = objectname === 'QV:SysRoomCtrlMsg' && decodeCustomMessageContent(objectname, map);
    if (!(content instanceof CtrlContent)) return;
    if (content.sendUserInfo) await receiveBroadcast(content, 'zq');
    else Logger.warning('composite user failed, user is null');
  } catch (error) {
    Logger.error(`handleConnSDKMsgReceivedWrapper exception: ${error}`);
  }
}

/**
 * The order of steps counts: the report comes before the filters, so arrivals are also compared
 * for the channel that shows nothing and while the app is away.
 */
async function receiveBroadcast({ ctrl = -1, extra }: CtrlContent, channel: BroadcastChannel) {
  const { globalBroadcast } = Inbox.slots;
  if (!globalBroadcast?.isConnected(channel))
    return Logger.error(`handle sys msg ctrl: ${Kind[ctrl]}, ${channel}Connected = false, skip handle it`);
  if (!extra) return;
  Logger.info(`on recv global msg: ${Kind[ctrl]} from ${channel}, extra: ${extra}`);
  const told = decodeExtraJson(extra);
  // Not awaited, so that asking for the connection status doesn't hold up the banner.
  void report(told, channel);
  if (channel !== globalBroadcast.runConfig || isFromBannedCity(told)) return;
  if (Dadavav.instance.isAway) return Logger.info(`app in background skip this system ctrl msg: ${Kind[ctrl]}`);
  // Comes after the checks that need no waiting, as the status of an activity is asked for
  // asynchronously.
  if (await isClosed(ctrl, told)) return Logger.info(`should ban float msg ${Kind[ctrl]}, skip it`);

  // A kind without an entry, such as a ban, ends here without a banner.
  const shown = banners[ctrl as Kind]?.(told);
  if (shown) queueBanner(shown);
}

/** Reports the arrival, so that the server can compare its channels. */
async function report({ send_time: sentAt, sender_id, recipient_id, uuid }: Json, push_channel: BroadcastChannel) {
  const age = Dadavav.instance.getServerTimestampInMilliseconds() - Number(sentAt ?? 0);
  // Written as a negation so that NaN, from a time that is no number, is turned away too. A
  // missing time counts as 0 and is far too old.
  if (!(age < REPORTED)) return;
  const rc_connection = await imClient.getConnectionStatus();
  const info = { push_channel, send_time: sentAt, send_id: sender_id, recipient_id, uuid, rc_connection };
  maidianApi.upload('push_message_analytics', 'basic', info);
}

/** A room's id ends with the code of its city and two more characters. */
function isFromBannedCity({ scene_value: scene }: Json): boolean {
  // The scene is JSON text within the parameters. Without a readable room the id stays empty.
  const roomId = typeof scene === 'string' ? String(decodeExtraJson(scene).room_id ?? '') : '';
  // For the room "88001122" the slice gives "11".
  return DorvZTConfigManager.instance.bannedSystemMsgList.includes(roomId.slice(-4, -2));
}

/** Whether the configuration keeps banners of this activity from the user. */
async function isClosed(ctrl: Kind, { use_shield: shield, activity_type: activity }: Json): Promise<boolean> {
  const isBanned = (type: Activity) => DorvZTConfigManager.instance.queryActivityBannedStatus(type);
  if (ctrl === Kind.lottery) return isBanned(Activity.wheel);
  if (ctrl === Kind.treasureBox) return isBanned(Activity.treasureBox);
  // Other kinds don't depend on an activity and are never closed here.
  if (ctrl !== Kind.userActivityResult && ctrl !== Kind.activityResultWithShield) return false;
  // A result with a shield is hidden when the wheel is closed, whatever its own activity; failing
  // that, its own activity decides.
  return (!!shield && (await isBanned(Activity.wheel))) || isBanned(Number(activity ?? 0));
}

/**
 * `ids` and `time` name keys of the raw parameters and are checked before the banner is read,
 * while `isComplete` sees the finished banner.
 */
interface Rule<B> {
  /** Keys under which there must be the id of a user. */
  ids?: string[];
  /** The key of the time at which it happened. Older news than `OUTDATED` is no banner. */
  time?: string;
  /** Whether the banner has all that it needs. */
  isComplete?(banner: B): unknown;
}

/** Reads a banner from the parameters of a broadcast. Undefined if something that it needs is missing. */
function banner<B extends GlobalFloatMsgBase>(
  type: ClassOf<B>,
  { ids = [], time, isComplete = () => true }: Rule<B> = {},
) {
  // The checks run for each broadcast, but the rule is fixed once, when the table below is built.
  return (told: Json): B | undefined => {
    // A missing time becomes 0, which skips the age check: such a broadcast is shown however late
    // it comes.
    const at = time ? Number(told[time] ?? 0) : 0;
    if (at > 0 && Dadavav.instance.getServerTimestampInMilliseconds() - at > OUTDATED) return;
    // A missing id becomes NaN, which isn't greater than 0, so it fails just as an id of 0 does.
    if (!ids.every((key) => Number(told[key]) > 0)) return;
    const read = type.fromJson(told) as B;
    return isComplete(read) ? read : undefined;
  };
}

/**
 * Shared by two kinds, which also follow the same path in `isClosed`.
 */
const activityResult = banner(GlobalFloatMsgUserActivityResult);

/**
 * A new kind of banner needs an entry here; without one its broadcast can be reported but is never
 * shown.
 */
const banners: Partial<Record<Kind, (told: Json) => GlobalFloatMsgBase | undefined>> = {
  [Kind.sendGift]: banner(GlobalFloatMsgSendGift, {
    time: 'send_time',
    ids: ['sender_id', 'recipient_id'],
    // Either is missing if its JSON text was empty or unreadable, and then there is no banner.
    isComplete: ({ gift, sceneMap }) => gift && sceneMap,
  }),
  [Kind.recharge]: banner(GlobalFloatMsgRecharge, { ids: ['recharge_user_id'] }),
  [Kind.promotion]: banner(GlobalFloatMsgPromotion),
  [Kind.takeFund]: banner(GlobalFloatMsgTakeFund, { ids: ['user_id'] }),
  [Kind.becameLovers]: banner(GlobalFloatMsgBecameLovers, { ids: ['female_user_id', 'male_user_id'] }),
  [Kind.becameGuard]: banner(GlobalFloatMsgBecameGuard, { ids: ['guard_user_id', 'to_user_id'] }),
  [Kind.lottery]: banner(GlobalFloatMsgLottery, {
    time: 'roll_time',
    ids: ['user_id'],
    isComplete: ({ gift }) => gift,
  }),
  [Kind.treasureBox]: banner(GlobalFloatMsgTreasureBox, {
    time: 'roll_time',
    ids: ['sender_id', 'recipient_id'],
    isComplete: ({ gift, sceneMap }) => gift && sceneMap,
  }),
  [Kind.inviteReward]: banner(GlobalFloatMsgInviteReward, {
    time: 'send_time',
    // Roles 1 and 2 need a gift to show. Another role, such as 3, or a missing one, which counts
    // as 0, makes a banner without it.
    isComplete: ({ rewardRole, rewardGift }) => rewardGift || ![1, 2].includes(rewardRole ?? 0),
  }),
  [Kind.shareReward]: banner(GlobalFloatMsgShareReward, { time: 'send_time', ids: ['user_id'] }),
  [Kind.completeWishList]: banner(GlobalFloatMsgCompleteWishList, { ids: ['creator_id', 'finisher_id'] }),
  [Kind.hotPushCard]: banner(GlobalFloatMsgHotPushCard, { ids: ['user_id'] }),
  [Kind.userActivityResult]: activityResult,
  [Kind.activityResultWithShield]: activityResult,
};
