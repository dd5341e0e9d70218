import { int, isMap } from '#/base/record';
import type { ApiResponse } from './api_common';
import { inSession, post, sid } from './request';

export const askLevels = (uids: readonly number[]) => post('/api/user/relation/relation_level', { sid, to_uids: uids });

/** Nothing where the request failed. */
export const levelIn = (answer: ApiResponse, uid: number) =>
  answer.read(({ relation_map: levels }) => int(0).read((isMap(levels) && levels[uid]) || 0));

export const relationLevels = {
  /** The number behind a relation level. Nothing where the server didn't tell it. */
  async doGetRelationWithUser(uid: number): Promise<number | undefined> {
    const answer = await relationLevels.doBatchGetRelationLevel([uid]);
    return answer ? levelIn(answer, uid) : undefined;
  },

  /** The answer's "relation_map" has a number for each user id. */
  doBatchGetRelationLevel: (uids: readonly number[]) => inSession(() => askLevels(uids)),
};
