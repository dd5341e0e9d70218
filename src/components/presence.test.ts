import { expect, test } from 'vitest';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { HideInfo, UserNobleInfo } from '#/model/user_details';
import { doingOf, onliveOf, openRoomOf } from './presence';

test('a hiding noble shows neither the room nor what happens there', () => {
  const liveinfo = new LiveInfoModel({ state: 1, roomId: 'r1', roomType: 'LIVE' });
  const noble = { liveinfo, nobleInfo: new UserNobleInfo({ noble: 1 }) };
  const told = (user: UserInfo) => [doingOf(user)?.friend, onliveOf(user)?.label, openRoomOf(user)?.roomId];
  expect(told(new UserInfo(noble))).toEqual(['正在相亲', '相亲中', 'r1']);
  expect(told(new UserInfo({ ...noble, hideInfo: new HideInfo({ hideSelf: 1 }) })).some(Boolean)).toBe(false);
});
