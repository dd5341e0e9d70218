import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { UserInfo } from '#/model/user';
import { heOrShe } from '#/utils/user_texts';

/** A text to start the conversation: the one shown the fewest times, or the one that this match has had before. */
export function getMatchContent({ id, gender }: UserInfo): string {
  const { matchContent } = DorvZTConfigManager.instance;
  const all = [...matchContent];
  const fewest = Math.min(...all.map(([, people]) => people.length));
  const [words, shownTo] =
    all.find(([, people]) => people.includes(id) || !people.length) ??
    all.find(([, people]) => people.length === fewest) ??
    [];
  if (!words || !shownTo) return '在恋爱中你最不能忍受的事情是什么？和ta聊聊吧';
  matchContent.set(words, [...shownTo, id]);
  return words.replaceAll('ta', heOrShe({ gender }));
}
