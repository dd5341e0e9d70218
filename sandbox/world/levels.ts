/*
 * Raises a user's level by the diamonds given and tells the user's app about it. The new state is
 * stored first, so it also counts for users without an app, who just get no messages.
 */
import { levelInfo, type Person } from './person';
import { PrivateCtrl, tellUser } from './private_messages';
import type { World } from './world';

const LEVEL = 0;
const HIGHEST = 100;

/** Gifts raise the giver's level. */
export function growLevel(world: World, uid: number, diamonds: number) {
  const person = world.people.get(uid);
  if (!person || !diamonds) return;
  const before = person.level_info;
  const { next_diff: missing, current_value: value } = before;
  if (!missing) return;
  // With 30 missing, 20 diamonds leave 10 missing on the same level, while 50 ask for the next
  // level and carry 20 over. However large the gift, the level asked for is just one higher.
  person.level_info =
    diamonds < missing
      ? { ...before, current_value: value + diamonds, next_diff: missing - diamonds }
      : levelInfo(Math.min(HIGHEST, before.level + 1), diamonds - missing);
  if (!world.messages.hasApp(uid)) return;
  const { level_label, ...level } = person.level_info;
  tellUser(world, uid, PrivateCtrl.LevelInfo, { ...level, level_label });
  if (person.level_info.level > before.level) tellUser(world, uid, PrivateCtrl.UserDataChanged, newsOf(person));
}

export const privileges = [
  ['专属气泡', 'speech-balloon'],
  ['进场提示', 'megaphone'],
  ['专属礼物', 'wrapped-gift'],
  ['昵称高亮', 'sparkles'],
  ['优先上麦', 'studio-microphone'],
  ['专属勋章', 'trophy'],
] as const;

function newsOf({ level_info: { level } }: Person) {
  // From two to six rights, starting again every five levels: level 8 shows 5, level 9 all 6 and
  // level 10 two.
  const right_list = privileges
    .slice(0, 2 + (level % 5))
    .map(([name, icon]) => ({ name, icon: `/sandbox/icon/${icon}.png` }));
  const medal = { name: `${level}级勋章`, icon: '/sandbox/icon/sports-medal.png' };
  return { changed_type: LEVEL, changed_value: { level, medal, right_list, jump_url: '/sandbox/web/user-level' } };
}
