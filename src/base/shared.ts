/**
 * Calls while `work` is under way wait for the same result. `keyOf` tells what is the same: without it, the first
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

/**
 * Runs `work` once at a time. A call meanwhile has it run once more, and waits for that: the work under way may not see
 * yet what has led to the call.
 *
 *   readonly follow = anew(async () => this.show(await this.#askWhoSitsWhere()));
 */
export function anew<A extends unknown[]>(work: (...args: A) => Promise<unknown>) {
  let due: A | undefined;
  let running: Promise<void> | undefined;
  const run = async () => {
    try {
      for (let args = due; args; args = due) {
        due = undefined;
        await work(...args);
      }
    } finally {
      running = undefined;
    }
  };
  return (...args: A): Promise<void> => {
    due = args;
    running ??= run();
    return running;
  };
}
