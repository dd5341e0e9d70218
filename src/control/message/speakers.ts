import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { ActivityResource } from '#/model/activity_resource';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { ImMessage, ImSender } from '#/platform/im/types';
import { Recent } from '#/utils/recent';
import { sparing } from '#/utils/sparing';
import { within } from '#/utils/within';
import { CtrlContent } from './contents';
import { RoomMessageCtrlType } from './ctrl_types';
import { claimsStanding, compositeSenderFromRCSender } from './sender';

/**
 * Most messages bring their sender's profile, and it is taken for his only if the service says that he sent it. Else
 * he is looked up. `source` tells the server on which occasion.
 */
export async function senderOf(
  message: ImMessage,
  source: string,
  from: { carriedByHistoryMsg?: boolean } = {},
): Promise<UserInfo | undefined> {
  const { content, senderUserId } = message;
  if (!content) throw new TypeError('it has no content');
  const users = UserCacheManager.instance;
  const id = Number(senderUserId) || undefined;
  const carried = compositeSenderFromRCSender(content.sendUserInfo);
  if (carried) await users.findUserInCache(id); // the server may have told of him in an earlier run
  if (carried && users.putUserInCacheWithRCMsgCarriedUser(carried, message, from)) return carried;
  return users.loadUserInfo(id, { source });
}

/** Who writes to the user, or has written. Before he reads of a stranger, the server says who that is. */
export const writerOf = (message: ImMessage, source: string, from?: { carriedByHistoryMsg?: boolean }) =>
  toldOf(message, source, PATIENCE, from);

/** Who speaks in a group, where the next one waits for him. What the server tells later corrects his record. */
export const memberOf = (message: ImMessage, source: string) => toldOf(message, source, GLANCE);

async function toldOf(message: ImMessage, source: string, patience: number, from?: { carriedByHistoryMsg?: boolean }) {
  const sender = await senderOf(message, source, from);
  return sender && ((await within(patience, UserCacheManager.instance.loadUserInfo(sender.id, { source }))) ?? sender);
}

// In a room anybody may speak, many at once and for hours.

const KNOWN = 1000;
/** So many milliseconds at most a message waits for what the server still has to tell of its sender. */
const PATIENCE = 2000;
/** So many milliseconds at most where others wait behind it, and for what he wears. */
const GLANCE = 300;

/** By sender, what he last told of himself: few need to be read anew. */
const profiles = new Recent<string, ImSender>(KNOWN);

/** Who says something could pose as the host: the server knows who he is. */
export async function speakerOf(message: ImMessage, source: string): Promise<UserInfo | undefined> {
  const before = profiles.get(message.senderUserId);
  const speaker = await presented(message, source, before);
  if (!speaker || (isBelieved(message, before) && speaker.canUsedDirectly)) return speaker;
  return complete(speaker, source, isPassing(message.content) ? askInPassing : askWhoSpeaks);
}

async function presented(message: ImMessage, source: string, before: ImSender | undefined) {
  const { content, senderUserId } = message;
  const profile = content?.sendUserInfo;
  const known = isSame(profile, before) && (await UserCacheManager.instance.findUserInCache(Number(senderUserId)));
  if (known) return known;
  const speaker = await senderOf(message, source);
  if (profile) profiles.set(senderUserId, profile);
  return speaker;
}

/** The house, and whoever only comes or goes, unless he claims to be somebody, or another than before. */
function isBelieved({ content, senderUserId }: ImMessage, before: ImSender | undefined): boolean {
  if (settings.serverAccounts.includes(Number(senderUserId))) return true;
  const profile = content?.sendUserInfo;
  const isAnother = !!before && !isSame(profile, before); // with each of his names he could say something
  return isPassing(content) && !isAnother && !claimsStanding(profile);
}

/** Too many come and go for a question about each of them. */
const isPassing = (content: ImMessage['content']) =>
  content instanceof CtrlContent &&
  [RoomMessageCtrlType.joinChatRoom, RoomMessageCtrlType.leaveChatRoom].includes(content.ctrl ?? -1);

const isSame = (a: ImSender | undefined, b: ImSender | undefined) =>
  !!a && !!b && a.userId === b.userId && a.name === b.name && a.portrait === b.portrait && a.extra === b.extra;

/**
 * Who asks for something. Nobody can in another's name; only the server may show somebody else as the one who asks, and
 * nothing is learnt of him by that.
 */
export async function askerOf(message: ImMessage, source: string): Promise<UserInfo | undefined> {
  const { content, senderUserId } = message;
  const shown = content?.sendUserInfo;
  if (!shown || shown.userId === senderUserId) return speakerOf(message, source);
  if (settings.serverAccounts.includes(Number(senderUserId)))
    return (
      (await UserCacheManager.instance.findUserInCache(Number(shown.userId))) ?? compositeSenderFromRCSender(shown)
    );
  Logger.warning(`${senderUserId} asked for something as ${shown.userId} and was not heard`);
}

// In a crowd the others stay as they present themselves. However many come in, the server tells who speaks.
const askWhoSpeaks = sparing();
const askInPassing = sparing();

/** What the server was asked about users, each once in so many milliseconds. */
class Asked<T> {
  readonly #lately = new Recent<number, { since: number; coming: Promise<T> }>(KNOWN);

  constructor(readonly holds: number) {}

  /** `ask` gives nothing while there are too many to ask about. */
  about(uid: number, ask: () => Promise<T> | undefined): Promise<T> | undefined {
    const known = this.#lately.get(uid);
    if (known && Date.now() - known.since < this.holds) return known.coming;
    const coming = ask();
    if (coming) this.#lately.set(uid, { since: Date.now(), coming });
    return coming;
  }
}

/** An answer is in the cache from then on: only where it got lost somebody is asked about again. */
const incomplete = new Asked<UserInfo | undefined>(10_000);

/** Older apps tell little of their users, and nobody can tell everything of himself. */
async function complete(user: UserInfo, source: string, ask: typeof askWhoSpeaks): Promise<UserInfo> {
  if (user.isConfirmed) return user;
  const options = { forceUpdate: true, isOnline: 0, loadLiveInfo: 0, source };
  const coming = incomplete.about(user.id, () => ask(() => UserCacheManager.instance.loadUserInfo(user.id, options)));
  return (coming && (await within(PATIENCE, coming))) ?? user;
}

const outfits = new Asked<ActivityResource | undefined>(30 * 60_000);

/** Rooms show what their guests wear, and not every message tells it. */
export async function dress(speaker: UserInfo): Promise<void> {
  if (speaker.activityResource) return;
  const coming = wornBy(speaker.id);
  const worn = coming && (await within(GLANCE, coming));
  speaker.activityResource ??= worn;
}

/** What the server says somebody wears, whatever he says himself. Nothing while there are too many to ask about. */
export const wornBy = (uid: number) =>
  outfits.about(uid, () =>
    askInPassing(() =>
      isMe(uid)
        ? userAction.doGetCurrentUserActivityResource('live')
        : userAction.doGetOtherUserActivityResource(uid, 'live'),
    ),
  );
