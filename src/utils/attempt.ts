import { Logger } from '#/base/logger';
import { within } from './within';

/**
 * Does one thing of many, whose failure is logged and costs only itself. Never fails. With `patience`, in milliseconds,
 * it is waited for no longer, and goes on by itself.
 */
export async function attempt(what: string, work: () => unknown, patience?: number): Promise<void> {
  const done = Promise.resolve()
    .then(work)
    .then(
      () => {},
      (error) => Logger.error(`${what} failed with ${error}`),
    );
  await (patience === undefined ? done : within(patience, done));
}
