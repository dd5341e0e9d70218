import { expect, test } from 'vitest';
import { AutoInviteConfig } from './invitation';
import { UserConfigModel } from './user_config';

test('A configuration made in code stands in for one that cannot be asked', () => {
  const made = new UserConfigModel();
  expect(made).toMatchObject({ showWeekBanner: true, msgconfig: { privateVoiceMsgEnable: 0, chatMsg: undefined } });
  expect(made.toJson()).toMatchObject({ jg_login_enable: 1, male_thumb: null });
  expect(UserConfigModel.fromJson({}).toJson()).toMatchObject({ msgconfig: null, male_thumb: 0, activity_list: [] });
});

test('Phrases come by who sends them; a wrong one fails the whole configuration', () => {
  const read = (male: unknown[]) => UserConfigModel.fromJson({ msgconfig: { chat_msg: { live: { male } } } });
  expect(read(['你好']).msgconfig?.chatMsg?.live).toMatchObject({ male: ['你好'], matcher: undefined });
  expect(() => read([5])).toThrow(/at msgconfig\.chat_msg\.live\.male\[0\]$/);
});

test('Automatic invitations are unknown until the server has told of them', () => {
  expect(new AutoInviteConfig().toJson()).toEqual({ female: null, male: null });
  const { female, male } = AutoInviteConfig.fromJson({ female: [null, {}] });
  expect(female).toMatchObject([undefined, { min: 0, max: -1, frequency: 10 }]);
  expect(male).toEqual([]);
});
