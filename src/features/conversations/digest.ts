import { colors } from '#/base/theme';
import { decodeExtraJson } from '#/model/extra_json';
import { richDigest } from '#/model/rich_text';
import { TextMessage } from '#/platform/im/contents';
import type { ImContent } from '#/platform/im/types';

/** The look of a row's second line. */
export const digestLook = { size: 13, color: colors.faint, lines: 1 } as const;

/** The text of a message in one row. Of a rich text, the words without their looks. */
export function wordsOf(content: ImContent | undefined): string {
  const words = content?.conversationDigest() ?? '';
  const isRich = content instanceof TextMessage && decodeExtraJson(content.extra).rich === 1;
  return isRich ? richDigest(words) : words;
}

/** Without line breaks. */
export const inOneLine = (words: string) => words.replace(/\s+/g, ' ');
