import { Logger } from '#/base/logger';
import { at, flat, int, list, map, mapOf, record, text } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { userId } from '#/utils/prefs/pref';
import { dateText } from '#/utils/time_util';
import { UserFiles } from '#/utils/user_files';

export enum UnlockWay {
  /** The message may go. */
  none = -1,
  portrait = 0,
  face = 1,
  realName = 2,
  friendship = 4,
  vip = 8,
  level = 16,
}

type Partner = number | string | undefined;

/** Counts the logged-in user's messages by partner. Before each text, the chat asks whether the user may send it. */
export class ReplyCache {
  #owner: number | undefined;
  #loading = Promise.resolve();
  #sent = new SentMessages();

  /** Takes in the logged-in user's file, once. */
  init(): Promise<void> {
    if (this.#owner !== userId()) {
      this.clear();
      this.#owner = userId();
      this.#loading = this.#load();
    }
    return this.#loading;
  }

  async #load() {
    const owner = this.#owner;
    const stored = await replies.read();
    if (stored && owner === this.#owner) this.#sent = stored;
  }

  clear() {
    this.#owner = undefined;
    this.#sent = new SentMessages();
  }

  /** Ids of those written to since midnight. */
  get todayChatMembers() {
    const { date, todayChatMembers } = this.#sent;
    return dateText(date) === dateText() ? todayChatMembers : [];
  }

  checkTargetUserInTodayChatMembers = (target: Partner) =>
    !!target && !!userId() && this.todayChatMembers.includes(String(target));

  /** Counts a message that was sent. Neither a matchmaker's nor those between close friends count. */
  async saveChatUidAfterSend(uid: Partner, relation: number) {
    const user = Dadavav.instance.currentLogonUser;
    if (!uid || !user || user.role === 1 || areClose(relation)) return;
    await this.init();
    if (this.#owner !== user.id) return; // logged out meanwhile
    const partner = String(uid);
    const sent = this.#sent;
    const count = (sent.cacheChatMembers[partner] ?? 0) + 1;
    sent.cacheChatMembers[partner] = count;
    sent.todayChatMembers = [...new Set([...this.todayChatMembers, partner])];
    sent.date = Date.now();
    Logger.info(`ReplyCache--->${count}`);
    Logger.info(`ReplyCache--->${partner}`);
    await replies.change(() => sent);
  }

  /** What the logged-in user has to do before the next message to `target`. */
  shouldUnlockToChatWithTargetUser(target: Partner, relation: number): UnlockWay {
    const user = Dadavav.instance.currentLogonUser;
    if (!user || user.role === 1 || areClose(relation)) return UnlockWay.none;
    const isKnownToday = this.checkTargetUserInTodayChatMembers(target);
    const partners = this.todayChatMembers.length;
    const count = this.#sent.cacheChatMembers[String(target)];
    Logger.info(
      `targetUserInTodayChatMembers: ${isKnownToday}, todayChatMembers: ${partners},` +
        `targetUserInHistoryChatMembers: ${count !== undefined}, sendToTargetUserMsgCount: ${count ?? 0}`,
    );

    const { maleTotalMsgLimit, femaleTotalMsgLimit } = DorvZTConfigManager.instance;
    const limit = user.gender === Gender.male ? maleTotalMsgLimit : femaleTotalMsgLimit;
    if (!target || !limit) return UnlockWay.none;
    const { conPrimaryLimit, conSecondaryLimit, itemPerConLimit, unlockWay } = limit;
    if (isKnownToday) {
      const isFree = itemPerConLimit === -1 || (count ?? 0) < itemPerConLimit;
      return isFree ? UnlockWay.none : nextWay(unlockWay, user);
    }
    const hasPortrait = user.defaultPortrait !== 1 || user.isAvatarInReview;
    if (!hasPortrait && conPrimaryLimit > 0 && partners >= conPrimaryLimit) return UnlockWay.portrait;
    if (conSecondaryLimit > 0 && partners >= conSecondaryLimit) return nextWay(unlockWay, user);
    return UnlockWay.none;
  }
}

class SentMessages extends record({
  /** The whole file, so that keys which this version doesn't know are kept. */
  replyJson: flat(map({})),
  /** Messages in all, by the partner's id. */
  cacheChatMembers: at('cacheChatMembers', mapOf(int())),
  /** Partners on the day of `date`. */
  todayChatMembers: at('todayChatMembers', list(text(''), [])),
  date: int(0),
}) {}

const replies = new UserFiles('Reply', '_reply.txt', (json) => SentMessages.fromJson(JSON.parse(json)));

const areClose = (relation: number) => (relation & 1) === 1;

type Way = [way: UnlockWay, isDone: (user: UserInfo) => boolean];

/** The ways, and whether the user has done them. Friendship is always open: close friends need no unlocking. */
const ways: Way[] = [
  [UnlockWay.face, ({ faceInfo }) => faceInfo?.reality === 1],
  [UnlockWay.realName, ({ userFlag }) => !!(userFlag & UserFlag.realName)],
  [UnlockWay.friendship, () => false],
  [UnlockWay.vip, ({ vipInfo }) => vipInfo?.vip?.status === 1 || vipInfo?.svip?.status === 1],
];

/** The first of the ways that `unlockWay` allows; `none` if the user has already done any of them. */
export function nextWay(unlockWay: number, user: UserInfo, ...more: Way[]): UnlockWay {
  const open = [...ways, ...more].filter(([way]) => (unlockWay & way) === way);
  return open.some(([, isDone]) => isDone(user)) ? UnlockWay.none : (open[0]?.[0] ?? UnlockWay.none);
}

export const replyCache = new ReplyCache();
