import { Recent } from './recent';

const KNOWN = 1000;

/**
 * Whether the same happens again more than `most` times in `within` milliseconds: what nobody does by hand is an app that
 * floods others.
 *
 *   const isTooOften = tooOften<number>({ most: 20, within: 10_000 });
 *   if (isTooOften(sender.id)) return;
 *
 * `forget`: it was welcome, and counts anew, as does all after the phone's clock was set back.
 */
export function tooOften<K>({ most, within }: { most: number; within: number }) {
  const times = new Recent<K, { since: number; count: number }>(KNOWN);
  const isTooOften = (what: K, now = Date.now()): boolean => {
    const last = times.get(what);
    const one = last && Math.abs(now - last.since) < within ? last : { since: now, count: 0 };
    times.set(what, one);
    return ++one.count > most;
  };
  return Object.assign(isTooOften, { forget: (what: K) => times.set(what, { since: 0, count: 0 }) });
}
