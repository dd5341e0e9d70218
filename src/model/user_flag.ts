/** Bits of `userFlag`. */
export enum UserFlag {
  newHost = 1,
  newUser = 2,
  /** The real name is certified. */
  realName = 4,
  administrator = 8,
  official = 16,
  banned = 32,
  /** Perhaps a fraud. */
  suspicious = 64,
}

/** Flags that count only when they come from the server. */
export const OF_THE_HOUSE = UserFlag.administrator | UserFlag.official;
