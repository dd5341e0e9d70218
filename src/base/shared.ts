/**
 * Whoever asks while `work` is under way waits for the same answer. `keyOf` tells what is the same: without it, the first
 * argument.
 *
 *   const open = shared((name: string) => openDatabase(name));
 *   await Promise.all([open('a'), open('a'), open('b')]); // opens two
 */
export function shared<A extends unknown[], T>(
  work: (...args: A) => Promise<T>,
  keyOf: (...args: A) => unknown = (...[first]) => first,
) {
  const underWay = new Map<unknown, Promise<T>>();
  const ask = (...args: A): Promise<T> => {
    const key = keyOf(...args);
    const answer = underWay.get(key) ?? work(...args).finally(() => underWay.delete(key));
    underWay.set(key, answer);
    return answer;
  };
  return Object.assign(ask, { isUnderWay: (key?: unknown) => underWay.has(key) });
}
