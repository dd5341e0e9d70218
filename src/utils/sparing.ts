/** So many questions in as many milliseconds. */
const QUESTIONS = { most: 20, within: 5000 };

/**
 * Asks the server about what strangers name in their messages, which come to each app in a room: without a bound one of them
 * would be a request of everybody there. Gives nothing where it has asked too often.
 *
 *   const ask = sparing();
 *   const user = await ask(() => users.loadUserInfo(id));
 */
export function sparing() {
  let asked = 0;
  return <T>(question: () => Promise<T>): Promise<T> | undefined => {
    if (asked >= QUESTIONS.most) return;
    asked++;
    setTimeout(() => {
      asked--;
    }, QUESTIONS.within);
    return question();
  };
}
