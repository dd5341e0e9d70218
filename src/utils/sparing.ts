/** In milliseconds. */
const WITHIN = 5000;

/**
 * Asks the server about what strangers name in their messages, which come to each app in a room: without a bound one of them
 * would be a request of everybody there. Gives nothing where it has asked too often.
 *
 *   const ask = sparing();
 *   const user = await ask(() => users.loadUserInfo(id));
 */
export function sparing(most = 20) {
  let asked = 0;
  return <T>(question: () => Promise<T>): Promise<T> | undefined => {
    if (asked >= most) return;
    asked++;
    setTimeout(() => {
      asked--;
    }, WITHIN);
    return question();
  };
}
