import { at, int, type Json, record } from '#/base/record';

/** A stranger with whom the user was matched. */
export class MatchData extends record({
  uid: int(0),
  /** The progress towards unlocking each other's profile, in percent. */
  procNum: int(),
  /** In seconds. */
  createTime: int(),
  /** 2: found by the user's own search, and accepted by the other. */
  status: int(1),
  /** How well the two fit, in percent. */
  matchValue: int(0),
}) {}

/** As stored on the phone, where some keys differ from the server's. */
class KeptMatch extends record({
  uid: int(),
  procNum: at('procNum', int()),
  createTime: at('createTime', int()),
  status: int(),
  matchValue: int(),
}) {}

export const keptMatch = (match: MatchData): Json => new KeptMatch({ ...match }).toJson();

export function matchFromKept(kept: unknown): MatchData {
  const { uid = 0, status = 1, matchValue = 0, ...rest } = KeptMatch.fromJson(kept);
  return new MatchData({ ...rest, uid, status, matchValue });
}
