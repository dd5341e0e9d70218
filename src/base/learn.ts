type Edit = () => void;

/** By what they are about: the questions that wait for an answer, each with what has changed since it was asked. */
let questions = new WeakMap<object, Set<Edit[]>>();

/**
 * Takes an answer that may be older than what is known. What went through `change` since the question, and what a later
 * question has brought, are done once more on top of it.
 *
 *   await learn(this, cornerAction.doGetNoticeSwitchStatus(), (answer) => {
 *     this.tellsFriends = …;
 *   });
 *
 *   change(this, () => {
 *     this.tellsFriends = on;
 *   });
 *
 * Both name the object that changes. What they are given says how things are, not by how much they grow, and does nothing
 * else: it may run again.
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
