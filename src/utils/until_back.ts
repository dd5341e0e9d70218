import { emiter } from '#/base/events';

/**
 * Waits for the answer of another app, or until the user is back: after leaving that app by the phone's own keys no answer
 * comes, or one much later.
 */
export async function untilBack<T>(answered: Promise<T>): Promise<T | undefined> {
  let forget = () => {};
  const back = new Promise<undefined>((done) => {
    const end = () => done(undefined);
    emiter.on('back_from_elsewhere', end);
    forget = () => emiter.off('back_from_elsewhere', end);
  });
  return Promise.race([answered, back]).finally(forget);
}
