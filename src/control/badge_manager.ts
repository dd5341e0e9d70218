import { change, learn } from '#/base/learn';

/** What there is to count. */
export type BadgeType =
  | 'privateMsgUnread'
  | 'systemMsgUnread'
  | 'visitorUnread'
  | 'friendApplyUnread'
  | 'likedMeUnread'
  | 'cornerMsgUnread'
  | 'blindLikedMe'
  | 'match'
  | 'followMeUnread'
  | 'contactFriend'
  | 'contactFollow'
  | 'contactFans'
  | 'contactMakeWife'
  | 'contactMiFriend'
  | 'dynamicUnread'
  | 'attention'
  | 'taskFinished'
  | 'makeSayhiMsgUnread'
  | 'companyCallHistoryUnread';

type Listener = (type: BadgeType, count: number) => void;

/** The unread counts of the whole app. Badges listen to the types that they show. */
export class BadgeManager {
  static readonly instance = new BadgeManager();

  readonly #counts = new Map<BadgeType, number>();
  readonly #listeners = new Map<BadgeType, Listener[]>();

  on(type: BadgeType, listener: Listener) {
    this.#listeners.set(type, [...(this.#listeners.get(type) ?? []), listener]);
  }

  off(type: BadgeType, listener: Listener) {
    const all = this.#listeners.get(type) ?? [];
    const first = all.indexOf(listener);
    this.#listeners.set(
      type,
      all.filter((_, i) => i !== first),
    );
  }

  /** Tells the listeners also when the count is the same as before. */
  setBadgeCount(type: BadgeType, count: number) {
    change(this, () => this.#counts.set(type, Math.max(0, count)));
    this.#tell(type);
  }

  /** Takes a count that the server tells, if there is one. Whatever has been set since it was asked for is newer. */
  async learnBadgeCount(type: BadgeType, coming: Promise<number | undefined>): Promise<boolean> {
    const told = await learn(this, coming, (count) => {
      if (count !== undefined) this.#counts.set(type, Math.max(0, count));
    });
    if (told !== undefined) this.#tell(type);
    return told !== undefined;
  }

  /** The last registered first. */
  #tell(type: BadgeType) {
    const count = this.getBadgeCount(type);
    for (const listener of [...(this.#listeners.get(type) ?? [])].reverse()) listener(type, count);
  }

  getBadgeCount(type: BadgeType): number {
    return this.#counts.get(type) ?? 0;
  }

  /** At logout: the next user starts from nothing. */
  clear() {
    this.#listeners.clear();
    this.#counts.clear();
  }
}
