/** Bits of `userFlag`. */
export enum UserFlag {
  newHost = 1,
  newUser = 2,
  /** His papers were seen. */
  realName = 4,
  administrator = 8,
  official = 16,
  banned = 32,
  /** Perhaps a fraud. */
  suspicious = 64,
}

/** What only the server says of somebody. */
export const OF_THE_HOUSE = UserFlag.administrator | UserFlag.official;
