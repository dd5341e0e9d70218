type Edit = () => void;

/** Questions that wait for an answer, by the object they are about. Each has the changes that were made since. */
let questions = new WeakMap<object, Set<Edit[]>>();

/**
 * Takes an answer that may be older than what is known: what went through `change` since the question, and what a later
 * question has brought, is set once more after it.
 *
 *   await learn(this, cornerAction.doGetNoticeSwitchStatus(), (answer) => {
 *     this.tellsFriends = …;
 *   });
 *
 *   change(this, () => {
 *     this.tellsFriends = on;
 *   });
 *
 * Both name the object that changes. Their functions set values and do nothing else, since they may run again.
 */
export async function learn<T>(about: object, coming: Promise<T>, take: (answer: T) => void): Promise<T> {
  const open = questions.get(about) ?? new Set();
  const earlier = [...open];
  const since: Edit[] = [];
  questions.set(about, open.add(since));
  try {
    const answer = await coming;
    if (questions.get(about) !== open) return answer; // the user has logged out
    const news = [() => take(answer), ...since];
    for (const edit of news) edit();
    for (const question of earlier) question.push(...news);
    return answer;
  } finally {
    open.delete(since);
  }
}

/** Makes a change at once, which holds for answers that are on their way, too. */
export function change(about: object, edit: Edit) {
  edit();
  for (const since of questions.get(about) ?? []) since.push(edit);
}

/** At logout: what was asked for or changed before says nothing of the next user. */
export function forgetQuestions() {
  questions = new WeakMap();
}
