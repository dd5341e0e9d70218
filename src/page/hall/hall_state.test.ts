import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { configAction } from '#/api/config_action';
import { DatingQueryResponse, datingAction } from '#/api/dating_action';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import * as host from '#/platform/host';
import { PrefX } from '#/utils/pref_x';
import { LiveDatingState } from './hall_state';

const config = DorvZTConfigManager.instance;
const TIPS = '7_cacheQuickStartKey';
let hall: LiveDatingState;
let sevens: number;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-01T12:00') });
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  sevens = 0;
  vi.spyOn(datingAction, 'doGetSevenFriendList').mockImplementation(
    async () => new DatingQueryResponse({ roomList: Array(sevens).fill(new RoomInfo()) }),
  );
  vi.spyOn(datingAction, 'getMyRoomInfo').mockResolvedValue(new ApiResponse(0, '', { exist: false }));
  vi.spyOn(auctionAction, 'doGetQuickEntryRoomList').mockResolvedValue(new ApiResponse(0, '', { owner: [] }));
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
});
afterEach(() => {
  hall.end();
  config.reset();
  PrefX.remove(TIPS);
  PrefX.remove('7_cacheOpenRoomKey');
  Dadavav.instance.currentLogonUser = undefined;
});

const settle = () => vi.advanceTimersByTimeAsync(0);
async function enter() {
  hall = new LiveDatingState().begin();
  await settle();
}

test.each<[sevens: number, shown: { private?: boolean; chat?: boolean; hiddenOnIos?: boolean }, tabs: string]>([
  [0, {}, 'live private'],
  [0, { chat: true }, 'live private chat'],
  [2, { chat: true }, 'live seven private chat'],
  [2, { private: false }, 'live seven'],
  [2, { chat: true, hiddenOnIos: true }, 'seven'],
  [0, { chat: true, hiddenOnIos: true }, ''],
])('with %i rooms for seven and %j there are the tabs "%s"', async (count, shown, tabs) => {
  sevens = count;
  config.isShowPrivateRoomList = shown.private ?? true;
  config.showChatRoomSwitch = shown.chat ?? false;
  if (shown.hiddenOnIos) {
    vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
    vi.spyOn(UserConfigManager.instance, 'profitHidden', 'get').mockReturnValue(true);
  }
  await enter();
  expect(hall.tabs.join(' ')).toBe(tabs);
});

test('an iPhone whose user’s configuration is late has its tabs when it comes', async () => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue('ios');
  const ask = vi.spyOn(configAction, 'doGetUserConfig');
  ask.mockReturnValue(new Promise((done) => setTimeout(done, 6000, new ApiResponse(0, '', { hideflag: 0 }))));
  void UserConfigManager.instance.doGetCurrentUserConfig();
  await enter();
  expect(hall.tabs).toEqual([]);
  await vi.advanceTimersByTimeAsync(6000);
  expect(hall.tabs).toEqual(['live', 'private']);
});

test("the head offers the user's own chat room, and party rooms if there are any", async () => {
  const own = new ApiResponse(0, '', { exist: true, room_id: 'mine' });
  vi.mocked(datingAction.getMyRoomInfo).mockResolvedValue(own);
  vi.mocked(auctionAction.doGetQuickEntryRoomList).mockResolvedValue(new ApiResponse(0, '', { host: [{}] }));
  await enter();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([hall.chatRoom?.roomId, hall.hasQuickEntry]).toEqual(['mine', true]);
});

test('rooms for seven are looked for once a minute until there are some', async () => {
  await enter();
  const look = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    emiter.emit('get_seven_room_status');
    await settle();
    return vi.mocked(datingAction.doGetSevenFriendList).mock.calls.length;
  };
  expect([await look(60), await look(1), await look(60)]).toEqual([1, 2, 2]);
  sevens = 1;
  expect([await look(1), hall.tabs.includes('seven'), await look(100)]).toEqual([3, true, 3]);
});

test('a tab that was asked for before it was there opens when it comes, unless the user has chosen another', async () => {
  const jumps = { jumpTo: vi.fn(), slideTo: vi.fn() };
  hall = new LiveDatingState().begin();
  Object.assign(hall.titles.pages, { current: jumps });
  const ask = (secondary_tab: string) =>
    emiter.emit('jump_to_index_page_universal_secondary', { primary_tab: 'live_dating', secondary_tab });
  ask('private');
  await settle();
  hall.openWanted();
  expect(jumps.jumpTo.mock.calls).toEqual([[0], [1]]);

  ask('chat');
  hall.turned(1);
  hall.openWanted();
  expect(jumps.jumpTo.mock.calls.slice(2)).toEqual([[0]]);
});

test('a tip is shown on two days, once a day', async () => {
  const days = ['2026-03-01', '2026-03-01', '2026-03-05', '2026-03-09'];
  const shown: boolean[] = [];
  for (const day of days) {
    vi.setSystemTime(new Date(`${day}T12:00`));
    await enter();
    shown.push(hall.isTipShown);
    hall.end();
  }
  expect(shown).toEqual([true, false, true, false]);
  expect(PrefX.getStringList(TIPS)).toEqual(['2026年03月01日', '2026年03月05日']);
});

test.each([
  [0, Gender.female, true],
  [1, Gender.female, true],
  [1, Gender.male, true],
])('with the role %i and the gender %i, a tip to open a room: %s', async (role, gender, isShown) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, role, gender });
  await enter();
  expect(hall.isTipShown).toBe(isShown);
});

test('a second tap on the tab of the home page leads to the top of the list that is open', async () => {
  await enter();
  hall.titles.index.value = 1;
  const top = vi.fn();
  emiter.on('dating-back-to-top-private', top);
  emiter.emit('dating-back-to-top');
  emiter.off('dating-back-to-top-private');
  expect(top).toHaveBeenCalledOnce();
});
