import { UserFiles } from './user_files';

// Keys are longer than a number can hold, so they stay texts, although they are written as numbers: [12345, 13346].
const answered = new UserFiles<readonly string[]>(
  'TasteQuestion',
  '_taste_question.txt',
  (text) => (/^\[.*\]$/s.test(text) ? (text.match(/\d+/g) ?? []) : []),
  (keys) => `[${keys.join(', ')}]`,
);

/** The question cards from a partner that the logged-in user has answered. A card's key is its id and its time. */
export const TasteQuestionStorage = {
  readTasteQuestionFromFile: async (partner: number | string) => (await answered.read(`_${partner}`)) ?? [],

  /** Adds to those known: an answered card stays answered. */
  writeTasteQuestionToFile: (keys: readonly string[], partner: number | string) =>
    answered.change((known = []) => [...new Set([...known, ...keys])], `_${partner}`),
};
