import { expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { ActionTokenUtil } from './action_token_util';

test('an action token tells the way into a room, the user and the time', () => {
  vi.spyOn(Dadavav.instance, 'getServerTimestampInMilliseconds').mockReturnValue(987);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 42 });
  expect(['recommend', 'active', 'homepage_recommend_card'].map(ActionTokenUtil.getRoomActionToken)).toEqual([
    'lg_1_1_1_0-42_987_0',
    'lg_2_4_1_0-42_987_0',
    'lg_1_0_1_0-42_987_0',
  ]);
  expect(ActionTokenUtil.getRoomActionTokenWithTime('lg')).toBe('lg*987');

  Dadavav.instance.currentLogonUser = undefined;
  expect(ActionTokenUtil.getRoomActionToken('recommend')).toBe('');
});
