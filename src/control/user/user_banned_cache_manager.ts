import { userAction } from '#/api/user_action';
import { mapsIn } from '#/base/record';

/** Which users' accounts are banned. */
export class UserBannedCacheManager {
  static readonly instance = new UserBannedCacheManager();

  readonly #states = new Map<number, boolean>();

  /** Returns whether the server has answered. */
  async batchFetchUserBannedStatus(uids: readonly number[]): Promise<boolean> {
    const answer = await userAction.doBatchQueryUserBanned(uids);
    const told = answer?.read(({ list }) => mapsIn(list));
    for (const { uid, black } of told ?? []) this.#states.set(uid as number, black === 1);
    return told !== undefined;
  }

  async isUserBanned(uid: number): Promise<boolean> {
    if (!this.#states.has(uid)) await this.batchFetchUserBannedStatus([uid]);
    return this.#states.get(uid) ?? false;
  }

  /** Called when the conversations are loaded anew. */
  clear() {
    this.#states.clear();
  }
}
