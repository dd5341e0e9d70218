import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { FillInState } from './fill_in_state';
import { openQuestions } from './open_questions';

const FULL = {
  ...{ hometown: '浙江省·杭州市', height: 170, monthly_income: '2000元以下', education: '本科', profession: '学生' },
  ...{ weight: 60, marriage_status: '未婚', car_status: '未买车', house_status: '未买房', marriage_plan: '一年内' },
  personality_tag: [{ name: '温柔', checked: 1 }],
};
const lacking = (...keys: string[]) =>
  UserInfo.fromJson({ gender: Gender.male, ...FULL, ...Object.fromEntries(keys.map((key) => [key, null])) });

test.each([
  [['weight', 'car_status', 'hometown'], 'weight', 'weight car_status hometown'],
  [['weight', 'car_status', 'hometown'], 'car_status', 'car_status weight hometown'],
  [['education', 'height'], 'education', 'education height'],
  [['education', 'weight'], undefined, 'education weight'],
  [[], undefined, ''],
])('who lacks %j and begins with %s is asked for %s', (lacks, first, asked) => {
  const keys = openQuestions(lacking(...lacks), first).map(({ key }) => key);
  expect(keys.join(' ')).toBe(asked);
});

test('each answer reaches the editor with those before it, and can be given anew', () => {
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  openApp({ '/edit': { view: () => null }, '/select_friend_info': { view: () => null } }, '/edit');
  void nav.push('/select_friend_info');
  const told: Json[] = [];
  emiter.on('quick-edit-submit', (answers) => told.push(answers));
  const state = new FillInState(nav.current, lacking('height', 'profession')).begin();
  for (const { picker } of state.pages) picker.makePicker();

  state.save();
  state.goBack();
  state.page?.picker.select(0, 0);
  state.save();
  state.page?.picker.select(0, 9);
  state.save();
  expect(told).toEqual([{ height: 170 }, { height: 140 }, { height: 140, profession: '研发' }]);
  expect(nav.current.name).toBe('/edit');
});
