import { at, int, type Json, record } from '#/base/record';

/** A stranger with whom the user was matched. */
export class MatchData extends record({
  uid: int(0),
  /** How far the two are on their way to seeing each other, in percent. */
  procNum: int(),
  /** In seconds. */
  createTime: int(),
  /** 2: the user had looked for somebody, and the other has said yes. */
  status: int(1),
  /** How well the two go together, in percent. */
  matchValue: int(0),
}) {}

/** As the phone keeps it: some keys are written otherwise than the server's. */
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
