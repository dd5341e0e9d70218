/** Ways into accounts besides phone numbers, and who can't use them any more. */
export class Accounts {
  /** Who logs in with which account of another firm, "wechat/小柚" for instance. */
  readonly owners = new Map<string, number>();
  /** Their owners closed them and may think better of it. */
  readonly closed = new Set<number>();
  /** Locked by a supervisor until a penalty is paid. */
  readonly bans = new Map<number, { duration: string; reason: string; deduct_diamond: number }>();
  /** May not open rooms until they pay one. */
  readonly locks = new Map<
    number,
    { lock_long_time: string; lock_stop_time: string; reason: string; deduct_diamond: number }
  >();
  /** The identity cards that were seen. */
  readonly identities = new Map<number, { name: string; number: string }>();
  /** The phone on which somebody was last. */
  readonly phones = new Map<number, string>();

  /** Whoever comes next with these accounts is somebody new. */
  forget(uid: number) {
    for (const [account, owner] of this.owners) if (owner === uid) this.owners.delete(account);
  }
}
