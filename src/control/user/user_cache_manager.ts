import { userAction } from '#/api/user_action';
import { Logger } from '#/base/logger';
import { shared } from '#/base/shared';
import { settings } from '#/config/settings';
import { DbUtil } from '#/db/morva_database';
import { UserEntity } from '#/db/user_entity';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { dumpUser } from '#/utils/dump_user';
import { Recent } from '#/utils/recent';
import { hasPassed } from '#/utils/time_util';

const FRESH = 30 * 60_000;
/** How many records are kept in memory. The database has the others. */
const MOST_KNOWN = 3000;

interface Entry {
  user: UserInfo;
  /** In milliseconds. */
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
 * Users by id, from memory, the database or the server. Records are shared: a newer one also updates the object that was
 * returned before. The logged-in user's own record isn't stored here, but in `Dadavav`.
 */
export class UserCacheManager {
  static readonly instance = new UserCacheManager();

  #known = new Recent<number, Entry>(MOST_KNOWN);
  // A chat's history asks for the same sender with each message. All get the answer in the order of their calls.
  readonly #restore = shared((uid: number) => this.#read(uid));
  readonly #ask = shared(
    (uid: number, options: LoadOptions) => this.#load(uid, options),
    (...question) => JSON.stringify(question),
  );
  #unsaved: Entry[] = [];

  /** Without asking the server. */
  async findUserInCache(uid: number | undefined): Promise<UserInfo | undefined> {
    const me = Dadavav.instance.currentLogonUser;
    if (uid === me?.id) return me;
    if (!uid) return;
    return this.#known.get(uid)?.user ?? this.#restore(uid);
  }

  /** Returns a cached record at once. If it is older than half an hour, it is refreshed in the background. */
  async loadUserInfo(uid: number | undefined, options: LoadOptions = {}): Promise<UserInfo | undefined> {
    const me = Dadavav.instance.currentLogonUser;
    if (uid === me?.id) return me;
    if (!uid || uid < 0) return;
    if (options.forceUpdate) return this.#load(uid, options);
    const known = await this.findUserInCache(uid);
    if (!known) return this.#ask(uid, options);
    if (uid !== settings.officialAccount && this.userInfoOutDate(uid)) {
      this.#known.set(uid, { user: known, loadedAt: Date.now() }); // one request is enough
      void this.#load(uid, options);
    }
    return known;
  }

  userInfoOutDate(uid: number): boolean {
    const { loadedAt = 0 } = this.#known.get(uid) ?? {};
    return hasPassed(FRESH, loadedAt);
  }

  /** Returns whether the record was stored. */
  putUserInCache(user: UserInfo | undefined): boolean {
    const me = Dadavav.instance.currentLogonUser;
    if (!user || !me || user.id === me.id) return false;
    const old = this.#known.get(user.id)?.user;
    if (old?.activityResource?.isValid) user.activityResource ??= old.activityResource;
    dumpUser(user, old);
    const entry = { user, loadedAt: Date.now() };
    this.#known.set(user.id, entry);
    this.#save(entry);
    return true;
  }

  /** Stores the profile that a message carries of its sender, if it is newer or more complete than the cached one. */
  putUserInCacheWithRCMsgCarriedUser(user: UserInfo, sentTime: number, { carriedByHistoryMsg = false } = {}) {
    if (isMe(user.id) || !user.canUsedDirectly) return;
    const known = this.#known.get(user.id);
    if (!known) return void this.putUserInCache(user);
    const { user: old, loadedAt } = known;
    const isNews = !carriedByHistoryMsg && sentTime >= loadedAt;
    if (old.canUsedDirectly && !isNews) return;
    const { name, liveinfo } = old; // only the server tells these
    dumpUser(Object.assign(user, { name, liveinfo }), old);
    old.activityResource = user.activityResource;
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

  /** From the database. */
  async #read(uid: number): Promise<UserInfo | undefined> {
    const row = await readRow(uid);
    const known = this.#known.get(uid); // newer than the row
    if (known || !row) return known?.user;
    const user = row.toUserInfo();
    user.setLocalUserVersion(0);
    this.#known.set(uid, { user, loadedAt: row.updateTimestamp });
    return user;
  }

  /** A page of a list is written in one statement. */
  #save(entry: Entry) {
    this.#unsaved.push(entry);
    if (this.#unsaved.length > 1) return;
    queueMicrotask(() => {
      void writeRows(this.#unsaved);
      this.#unsaved = [];
    });
  }
}

// The app works without the database, so its errors are only logged.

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
