/** Keys in one group. */
const MOST = 500;

/**
 * Does for many at once what is asked for one: what comes while `work` is under way is its next group.
 *
 *   const find = together((ids: readonly number[]) => findAll(ids)); // an answer for each, in their order
 *   await Promise.all([find(1), find(2), find(3)]); // 1, then 2 and 3 together
 */
export function together<K, R>(work: (keys: readonly K[]) => Promise<readonly R[]>): (key: K) => Promise<R> {
  const waiting: { key: K; done: (result: R) => void; failed: (error: unknown) => void }[] = [];
  let isBusy = false;

  async function go() {
    isBusy = true;
    while (waiting.length) {
      const group = waiting.splice(0, MOST);
      try {
        const results = await work(group.map(({ key }) => key));
        for (const [i, { done }] of group.entries()) done(results[i] as R);
      } catch (error) {
        for (const { failed } of group) failed(error);
      }
    }
    isBusy = false;
  }

  return (key) =>
    new Promise((done, failed) => {
      waiting.push({ key, done, failed });
      if (!isBusy) void go();
    });
}
