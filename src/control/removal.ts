import { ApiResponse } from '#/api/api_common';
import { repeated } from '#/api/request';
import type { Json } from '#/base/record';
import { Act } from './act';

interface Care<A extends unknown[]> {
  to?: (...what: A) => unknown;
  /** Asks the server how things stand. */
  isGone: (...what: A) => Promise<boolean>;
  done?: (...what: A) => void;
}

/**
 * An `Act` that deletes something. Where its answer was lost, or the server refuses because it has done so before, the
 * thing may be gone all the same: then it succeeds.
 */
export const removal = <A extends unknown[]>(
  remove: (...what: A) => Promise<ApiResponse | null>,
  { to, isGone, done }: Care<A>,
): Act<A> =>
  new Act<A, Json>(
    async (...what) => {
      const answer = await repeated(() => remove(...what));
      if (answer?.errorCode !== 0 && !(await isGone(...what))) return answer;
      done?.(...what);
      return answer?.errorCode === 0 ? answer : new ApiResponse(0);
    },
    { to },
  );

/** So many pages are looked through. */
const MOST = 5;

/**
 * Whether a list that begins with the newest goes back past `id` without it. `load` gives a page's ids, and where the next
 * one begins; nothing where the server doesn't tell.
 */
export async function isMissing(
  id: number,
  load: (from: number) => Promise<{ ids: readonly number[]; next?: number } | undefined>,
): Promise<boolean> {
  let from = 0;
  for (let pages = 0; pages < MOST; pages++) {
    const page = await load(from);
    if (!page || page.ids.includes(id)) return false;
    if (page.next === undefined || page.ids.some((other) => other < id)) return true;
    from = page.next;
  }
  return false;
}
