import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TaskAction } from '#/api/task_center_action';
import * as portraits from '#/control/user/portrait_file';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { inviteBack } from './invite_back';

const MINUTE = 60_000;
let now = Date.now();
const notify = vi.fn();
const person = (id: number, about: object) => ({ id, nick: `${id}`, portrait: 'p', age: 999, ...about });
const room = (guests: object) => {
  const creator = person(1, { age: 40, location: '浙江·杭州' });
  const about = { room_id: 'r 1', live_id: 'l', room_type: 'LIVE', creator, link_user: guests };
  vi.spyOn(TaskAction, 'randomMatchNormalLiveRoom').mockResolvedValue(RoomInfo.fromJson(about));
};

beforeEach(() => {
  now += 60 * MINUTE;
  vi.useFakeTimers({ now });
  notify.mockReset();
  vi.spyOn(LocalNotification, 'sendNotificationWithLauncher').mockImplementation(notify);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  vi.spyOn(portraits, 'portraitFile').mockResolvedValue('/file');
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

test.each([
  ['the woman on the mic', { 1: person(2, { location: '江苏·南京' }), 2: person(3, {}) }, '2 邀请你相亲', '江苏'],
  ['the host where no woman is', { 2: person(3, {}) }, '1 邀请你相亲', '40岁 浙江'],
])('a man who leaves is called back by %s', async (_, guests, title, desc) => {
  room(guests);
  await inviteBack();
  const deeplink = 'quelvar://com.tesmar.morva/enter_room?room_id=r+1&room_type=LIVE&live_id=l&from=backstage';
  expect(notify.mock.calls).toEqual([[{ icon: '/file', title, desc, deeplink }]]);
});

test('… every 18 minutes at most, and by nobody without a portrait', async () => {
  room({});
  vi.mocked(portraits.portraitFile).mockResolvedValueOnce(undefined);
  const calls = [];
  for (const minutes of [0, 0, 17, 2]) {
    vi.setSystemTime(Date.now() + minutes * MINUTE);
    await inviteBack();
    calls.push(notify.mock.calls.length);
  }
  expect(calls).toEqual([0, 1, 1, 2]);
});
