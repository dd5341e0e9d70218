import { Dadavav } from '#/model/dadavav';

/**
 * Waits for something that concerns the logged-in user: a choice in a dialog, a file, a place. Undefined if the user has
 * logged out meanwhile. Answers of the server needn't be awaited like this, since `Fetcher` drops them after a logout, unless
 * their failure is kept or shown too.
 */
export async function forSameUser<T>(coming: Promise<T>): Promise<T | undefined> {
  const isStill = sameUser();
  const arrived = await coming;
  return isStill() ? arrived : undefined;
}

/** For work that waits several times: tells whether the same user is still logged in. */
export function sameUser(): () => boolean {
  const { currentLogonUser: user } = Dadavav.instance;
  return () => Dadavav.instance.isStill(user);
}
