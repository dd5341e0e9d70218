import { colors } from '#/base/theme';
import { tamed } from '#/model/tamed';

/** The look of a row's second line. */
export const digest = { size: 13, color: colors.faint, lines: 1 } as const;

/** Somebody's words as they fit there. */
export const inOneLine = (words: string) => tamed(words, 100).replace(/\s+/g, ' ');
