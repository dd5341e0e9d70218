import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import { settings } from '#/config/settings';
import { DbUtil } from '#/db/morva_database';
import { UserEntity } from '#/db/user_entity';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { dumpUser } from '#/utils/dump_user';
import { Recent } from '#/utils/recent';
import { hasPassed } from '#/utils/time_util';

const FRESH = 30 * 60_000;
/** In memory. The database has the others. */
const MOST_KNOWN = 3000;
/** Milliseconds from one writing of the database to the next: rooms are full of people, and files are slow. */
const SAVE_PACE = 1000;
/** What SQLite takes in one statement. */
const AT_ONCE = 200;
/** What messages tell of their sender is worth this at most, whatever they claim. */
const CARRIED = 4;

interface Entry {
  user: UserInfo;
  /** When the server has told of him, in milliseconds; 0 as long as only he himself has. */
  loadedAt: number;
}

interface LoadOptions {
  /** Asks the server even for a user who is known. */
  forceUpdate?: boolean;
  /** Further parts of the record, 1 for those that the server shall add. */
  guardFlag?: number;
  weeklyGiftRankFlag?: number;
  loadLiveInfo?: number;
  isOnline?: number;
  /** The occasion. "join_room" brings the user's decorations too. */
  source?: string;
}

/**
 * Every user by id, from memory, the database or the server. Records are shared: a newer one brings those that were
 * given out before up to date. The logged-in user is answered with his own record and never kept here.
 */
export class UserCacheManager {
  static readonly instance = new UserCacheManager();

  #known = new Recent<number, Entry>(MOST_KNOWN);
  /** The server tells of people as they are to who asks, how far from him, for instance. */
  readonly #ask = shared(
    (uid: number, options: LoadOptions) => this.#load(uid, options),
    (uid, options) => JSON.stringify([Dadavav.instance.currentLogonUser?.id, uid, options]),
  );
  readonly #unsaved = new Map<number, Entry>();
  #saving = false;

  /** Without asking the server. */
  async findUserInCache(uid: number | undefined): Promise<UserInfo | undefined> {
    const me = Dadavav.instance.currentLogonUser;
    if (uid === me?.id) return me;
    if (!uid) return;
    return this.#known.get(uid)?.user ?? this.#restore(uid);
  }

  /**
   * A known user is given at once; one of more than half an hour ago is then loaded anew for the next time. What somebody
   * says of himself is given only where the server doesn't tell.
   */
  async loadUserInfo(uid: number | undefined, options: LoadOptions = {}): Promise<UserInfo | undefined> {
    const me = Dadavav.instance.currentLogonUser;
    if (uid === me?.id) return me;
    if (!uid || uid < 0) return;
    if (options.forceUpdate) return this.#load(uid, options);
    const known = await this.findUserInCache(uid);
    if (!known || !this.isTold(uid)) return (await this.#ask(uid, options)) ?? known;
    if (uid !== settings.officialAccount && this.userInfoOutDate(uid)) {
      this.#known.set(uid, { user: known, loadedAt: Date.now() }); // one request is enough
      void this.#load(uid, options);
    }
    return known;
  }

  /** The server has told of him, not only he himself. */
  isTold(uid: number): boolean {
    return !!this.#known.get(uid)?.loadedAt;
  }

  userInfoOutDate(uid: number): boolean {
    const { loadedAt = 0 } = this.#known.get(uid) ?? {};
    return hasPassed(FRESH, loadedAt);
  }

  /** Takes in what the server tells. Gives whether the record is now the one that is known. */
  putUserInCache(user: UserInfo | undefined): boolean {
    const me = Dadavav.instance.currentLogonUser;
    if (!user || !me || user.id === me.id) return false;
    const old = this.#known.get(user.id)?.user;
    if (old?.activityResource?.isValid && user.isConfirmed) user.activityResource ??= old.activityResource;
    dumpUser(user, old);
    const entry = { user, loadedAt: Date.now() };
    this.#known.set(user.id, entry);
    void this.#save(entry);
    return true;
  }

  /**
   * Takes in what a message tells of its sender, as long as the server hasn't told of him: then only what he wears. Nobody
   * can tell anything of others. Gives whether the record is now the one that is known.
   */
  putUserInCacheWithRCMsgCarriedUser(
    user: UserInfo,
    { senderUserId, sentTime }: Pick<ImMessage, 'senderUserId' | 'sentTime'>,
    { carriedByHistoryMsg = false } = {},
  ): boolean {
    if (String(user.id) !== senderUserId || isMe(user.id)) return false;
    user.setLocalUserVersion(Math.min(user.version, CARRIED));
    const known = this.#known.get(user.id);
    const isNews = !carriedByHistoryMsg && user.canUsedDirectly && sentTime >= (known?.loadedAt ?? 0);
    if (known && isNews) known.user.activityResource = user.activityResource;
    if (known && (known.loadedAt || !isNews)) return false;
    dumpUser(user, known?.user);
    this.#known.set(user.id, { user, loadedAt: 0 });
    return true;
  }

  /** At logout. */
  clear() {
    this.#known = new Recent(MOST_KNOWN);
  }

  async #load(uid: number, { forceUpdate = false, source, ...parts }: LoadOptions): Promise<UserInfo | undefined> {
    const more = forceUpdate ? 1 : 0;
    const { guardFlag = 1, weeklyGiftRankFlag = 1, loadLiveInfo = more, isOnline = more } = parts;
    const flags = { guardFlag, weeklyGiftRankFlag, loadLiveInfo, isOnline };
    const user = await userAction.doGetOtherUserInfo(uid, { ...flags, source });
    if (user && source === 'join_room')
      user.activityResource ??= await userAction.doGetOtherUserActivityResource(uid, 'live');
    this.putUserInCache(user);
    return user;
  }

  async #restore(uid: number): Promise<UserInfo | undefined> {
    const row = await readRow(uid);
    const known = this.#known.get(uid); // newer than the row
    if (known || !row) return known?.user;
    const user = row.toUserInfo();
    user.setLocalUserVersion(0);
    this.#known.set(uid, { user, loadedAt: row.updateTimestamp });
    return user;
  }

  /** The database follows in its own time. Of several records of a user it gets the last, and many users at once. */
  async #save(entry: Entry) {
    this.#unsaved.set(entry.user.id, entry);
    if (this.#saving) return;
    this.#saving = true;
    while (this.#unsaved.size) {
      const entries = [...this.#unsaved.values()].slice(0, AT_ONCE);
      for (const { user } of entries) this.#unsaved.delete(user.id);
      await writeRows(entries);
      await new Promise((rested) => setTimeout(rested, SAVE_PACE));
    }
    this.#saving = false;
  }
}

// Users are needed with or without a database.

async function readRow(uid: number): Promise<UserEntity | undefined> {
  try {
    return await (await DbUtil.database).userDao.findUserById(uid);
  } catch (error) {
    Logger.error(`reading user ${uid} failed with ${error}`);
  }
}

async function writeRows(entries: readonly Entry[]) {
  try {
    const [first, ...others] = entries.map(({ user, loadedAt }) => UserEntity.fromUserInfo(user, loadedAt));
    if (first) await (await DbUtil.database).userDao.insertUser(first, ...others);
  } catch (error) {
    Logger.error(`storing ${entries.length} users failed with ${error}`);
  }
}
