import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { CornerManager } from '#/features/clubs/club_manager';
import type { Group } from '#/model/group';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import './paths'; // loaded with the first link otherwise
import { router } from './router';

const [stranger, member] = [100001, 100023]; // 红娘晓月 is in no club but her own
const page = { view: () => null };
const clubOf = () => (nav.current.args as { target_group?: Group }).target_group;

beforeEach(() => {
  openApp({ '/index': page, '/corner_screen': page, '/corner/index': page }, '/index');
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
});
afterEach(() => {
  CornerManager.instance.clear();
});

function login(id: number) {
  as({ id, gender: 1 });
}
const follow = (path: string) => router.handlePushUri(`quelvar://com.tesmar.morva${path}`);
const opened = (name: string) => vi.waitFor(() => expect(nav.current.name).toBe(name));

test.each([
  ['/corner/index?gid=3002&host_invited=a-true-one&invited_id=8', '/corner/index', 3002],
  ['/corner/index', '/corner/index', 0], // the page says that there is none
  ['/corner/index?gid=9999', '/corner/index', 9999], // it asks again for one that isn't told
  ['/group_screen?group_id=3003', '/corner_screen', 3003],
  ['/blind_date_corner', '/corner_screen', 3001],
])('%s opens %s', async (path, name, gid) => {
  login(member);
  await follow(path);
  await opened(name);
  expect(clubOf()?.gid).toBe(gid);
  if (path.includes('invited')) expect(nav.current.args).toMatchObject({ host_invited: true, invited_id: 8 });
});

test('a link to the user’s clubs has one take him in that does so by itself', async () => {
  login(stranger);
  const club = { gid: 3002, auto_join: 1, join_flag: 0, owner: { uid: 2, nick: '月老老周' } };
  const answer = new ApiResponse(0, '', { list: [club], has_more: 0 });
  vi.spyOn(blindBarAction, 'getMyBlindDateBar').mockResolvedValue(answer);
  await follow('/blind_date_corner');
  await opened('/corner_screen');
  const isMember = world.clubs.find(({ gid }) => gid === 3002)?.members.has(stranger);
  expect([isMember, CornerManager.instance.getCorner(3002)?.joinFlag]).toEqual([true, 1]);
  expect(toasts.showToastWidget).toHaveBeenCalledWith('成功加入月老老周的相亲吧');
});

test('whoever has gone on while a club took him in is not called back', async () => {
  login(stranger);
  const club = { gid: 3002, auto_join: 1, join_flag: 0, owner: { uid: 2, nick: '月老老周' } };
  const bars = new ApiResponse(0, '', { list: [club], has_more: 0 });
  vi.spyOn(blindBarAction, 'getMyBlindDateBar').mockResolvedValue(bars);
  let takeIn = (_: ApiResponse) => {};
  const joining = vi.spyOn(cornerAction, 'doJoinCorner').mockReturnValue(
    new Promise((done) => {
      takeIn = done;
    }),
  );
  await follow('/blind_date_corner');
  await vi.waitFor(() => expect(joining).toHaveBeenCalled());
  void pushBare('/corner/index');
  takeIn(new ApiResponse(0));
  await vi.waitFor(() => expect(toasts.showToastWidget).toHaveBeenCalledWith('成功加入月老老周的相亲吧'));
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index', '/corner/index']);
});

test('whoever follows a link sees that a slow server is asked', async () => {
  login(member);
  const show = vi.spyOn(ShowProgressHud, 'showProgressHud').mockResolvedValue(undefined);
  const dismiss = vi.spyOn(ShowProgressHud, 'dismissHud').mockResolvedValue(undefined);
  const asking = vi.spyOn(cornerAction, 'doGetCornerInfo');
  let answer = (_: ApiResponse) => {};
  asking.mockReturnValue(new Promise((done) => (answer = done)));
  await follow('/group_screen?group_id=3003');
  await vi.waitFor(() => expect(show).toHaveBeenCalled());
  answer(new ApiResponse(0, '', { gid: 3003 }));
  await opened('/corner_screen');
  expect(dismiss).toHaveBeenCalledTimes(1);
});
