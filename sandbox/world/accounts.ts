/** Logins with WeChat and Apple, and accounts that are closed or locked. */
export class Accounts {
  /** The user of each account at WeChat or Apple, "wechat/小柚" for instance. */
  readonly owners = new Map<string, number>();
  /** Closed by their owners, who can still open them again. */
  readonly closed = new Set<number>();
  /** Locked by a supervisor until a penalty is paid. */
  readonly bans = new Map<number, { duration: string; reason: string; deduct_diamond: number }>();
  /** Users who can't open rooms until a penalty is paid. */
  readonly locks = new Map<
    number,
    { lock_long_time: string; lock_stop_time: string; reason: string; deduct_diamond: number }
  >();
  /** Certified identity cards. */
  readonly identities = new Map<number, { name: string; number: string }>();
  /** The last phone of each user. */
  readonly phones = new Map<number, string>();

  /** Frees the logins of a deleted user for new ones. */
  forget(uid: number) {
    for (const [account, owner] of this.owners) if (owner === uid) this.owners.delete(account);
  }
}
