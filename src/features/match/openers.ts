import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { UserInfo } from '#/model/user';
import { heOrShe } from '#/utils/user_texts';

/** What two strangers could begin with: others for each, as far as there are, and the same one for the same other. */
export function getMatchContent({ id, gender }: UserInfo): string {
  const { matchContent } = DorvZTConfigManager.instance;
  const all = [...matchContent];
  const fewest = Math.min(...all.map(([, shownTo]) => shownTo.length));
  const [words, shownTo] =
    all.find(([, shownTo]) => shownTo.includes(id) || !shownTo.length) ??
    all.find(([, shownTo]) => shownTo.length === fewest) ??
    [];
  if (!words || !shownTo) return '在恋爱中你最不能忍受的事情是什么？和ta聊聊吧';
  matchContent.set(words, [...shownTo, id]);
  return words.replaceAll('ta', heOrShe({ gender }));
}
