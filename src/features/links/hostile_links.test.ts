import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp, showSheet } from '#/base/navigation';
import * as questions from '#/components/dialog/confirm_dialog';
import { BY_STRANGERS_LINK } from '#/components/open_person';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { enteredCall } from '#/features/calls/room/test_call';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, stream, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import './paths'; // loaded with the first link otherwise
import { router } from './router';

/** As the tables have them. */
const namesIn = (file: string) =>
  [...readFileSync(`${import.meta.dirname}/${file}`, 'utf8').matchAll(/^ {2}'(\/[^']*)'[:,]/gm)].map(
    ([, name]) => `${name}`,
  );
const paths = namesIn('paths.ts');
const pages = [...namesIn('../../routes.ts'), ...namesIn('../../page/web/web_routes.ts')];

/** What links tell, and a stranger can tell of anybody. */
const KEYS = [
  'target_id',
  'user_id',
  'uid',
  'gid',
  'group_id',
  'feed_id',
  'task_id',
  'slave_uid',
  'live_user_id',
  'room_id',
];
const told = ['', '1', '-1', '99999999999999999999'].map((value) => KEYS.map((key) => `${key}=${value}`).join('&'));

/** With these the app only looks how things stand, or counts what it was told. */
const LOOKS = /show|get|info|list|query|check|calling|maidian|config|cfg/;

beforeEach(() => {
  vi.useFakeTimers();
  openApp(Object.fromEntries(pages.map((name) => [name, { view: () => null }])), '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male, session: 's' });
  Dadavav.instance.indexPageContext = nav.current;
  vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  registry.clear();
  Object.assign(Dadavav.instance, { currentLogonUser: undefined, indexPageContext: undefined });
});

async function sit() {
  testPhone();
  testServices();
  const room = await enteredRoom({ owner: 1, roomType: 'LIVE' }, [stream(1, 0)], 'guest');
  await room.publishing.startSelfPublish('mine', Gender.male, 'guest', true);
}

test.each<[where: string, () => unknown]>([
  ['at home', testPhone],
  ['on a mic', sit],
  ['in a call', () => enteredCall('guest')],
])('no link of a stranger does more than show something to whoever says no to it %s', async (_, begin) => {
  await begin();
  void nav.push('/personal/setup'); // he has something open
  const asked = new Set<string>();
  for (const way of ['doGet', 'doPost', 'doPut'] as const)
    vi.spyOn(Fetcher.apiBase, way).mockImplementation((async (path: string) => {
      asked.add(path);
      return new ApiResponse(0, '', {
        id: 1,
        gid: 1,
        nick: '陌生人',
        room_id: '880001',
        live_id: '1',
        room_type: 'LIVE',
      });
    }) as never);
  await vi.advanceTimersByTimeAsync(1000);
  const now = () => [
    vi.mocked(streamEngine.publisher.start).mock.calls.length,
    RoomAgent.getLatestJoinRoom()?.roomInfo.roomId,
  ];
  const [before, below] = [now(), nav.stack];
  asked.clear();
  for (const path of paths)
    for (const query of told) {
      await router.handlePushUri(`quelvar://com.tesmar.morva${path}?${query}`, { isForeign: true });
      await vi.dynamicImportSettled();
      await vi.advanceTimersByTimeAsync(500);
      expect([path, ...now(), ...nav.stack.slice(0, below.length)]).toEqual([path, ...before, ...below]);
      while (nav.stack.length > below.length) nav.pop();
    }
  expect(paths.length).toBeGreaterThan(40);
  expect([...asked].filter((path) => !LOOKS.test(path))).toEqual([]);
});

test.each<[where: string, begin: () => unknown]>([
  ['on a mic', sit],
  ['in a call', () => enteredCall('guest')],
])('whoever says yes to a link of a stranger that closes something stays %s', async (_, begin) => {
  await begin();
  void showSheet(null);
  const before = nav.stack;
  vi.mocked(questions.showConfirmDialog).mockResolvedValue(true);
  emiter.on('select_quelvar_tab', () => nav.popUntil('/index'));
  for (const path of ['/close', '/index', '/dynamic_tab']) {
    await router.handlePushUri(`quelvar://com.tesmar.morva${path}`, { isForeign: true });
    await vi.advanceTimersByTimeAsync(500);
    expect([path, ...nav.stack]).toEqual([path, ...before]);
  }
});

test.each(['user_data_page?', 'dynamics/detail?feed_id=1&'])(
  '%s opens as the page of a stranger’s link',
  async (path) => {
    testPhone();
    vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(new UserInfo({ id: 1, nick: '陌生人' }));
    vi.spyOn(UserCacheManager.instance, 'findUserInCache').mockResolvedValue(undefined);
    vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(0) as never);
    vi.spyOn(Fetcher.apiBase, 'doGet').mockResolvedValue(new ApiResponse(0) as never);
    await router.handlePushUri(`quelvar://com.tesmar.morva/${path}user_id=1&from_page=nearby`, { isForeign: true });
    await vi.advanceTimersByTimeAsync(500);
    expect(nav.current).toMatchObject({ name: '/user_data_page', args: { from_page: BY_STRANGERS_LINK } });
  },
);
