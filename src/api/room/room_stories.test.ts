import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher, sources } from '#/api/fetcher';
import { roomAction } from '#/api/room_action';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';

const answer = (errorCode: number, data?: object, errorMsg?: string) =>
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(errorCode, errorMsg, data as never));

const sent = () => vi.mocked(Fetcher.apiBase.doPost).mock.lastCall?.[1]?.data;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', gender: 2 });
  answer(0, {});
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a confirmed link tells what it costs; a refused one has no price', async () => {
  const confirm = () => roomAction.doConfirmJoinLive('r', 'l');
  answer(0, { stream_id: 'l_7', link_money: 20 });
  expect(await confirm()).toMatchObject({ streamId: 'l_7', payType: 1, linkMoney: 20, linkCard: 0, position: 0 });
  const refused = { errorCode: 1007, errorMsg: '满', streamId: '', payType: 1, endTime: 0, linkMoney: undefined };
  answer(1007, undefined, '满');
  expect(await confirm()).toMatchObject(refused);
  answer(0, { stream_id: 5 });
  expect(await confirm()).toMatchObject({ errorCode: 0, streamId: '', linkCard: undefined });
});

test('an invitation that no matchmaker may get is explained and gives no answer', async () => {
  const alert = vi.spyOn(sources, 'alert');
  const invite = () => roomAction.doSendInvite('l', 9, 'card', {}, 'r');
  expect(await invite()).toMatchObject({ errorCode: 0 });
  expect(alert).not.toHaveBeenCalled();
  answer(1054);
  expect(await invite()).toBeNull();
  expect(alert).toHaveBeenCalledOnce();
});

test('only men with Android are offered the VIP that keeps invitations away', async () => {
  const offerVip = vi.spyOn(sources, 'offerVip');
  const refuse = () => roomAction.doSyncInvitePopupData(9, 2, 'active');
  const offers = async (user: Partial<UserInfo> | undefined, code: number, buy_vip?: number) => {
    Dadavav.instance.currentLogonUser = user && new UserInfo(user);
    answer(code, { buy_vip });
    offerVip.mockClear();
    expect(await refuse()).toMatchObject({ errorCode: code });
    return offerVip.mock.calls.length;
  };
  expect(await offers({ gender: 2 }, 0, 1)).toBe(1);
  expect(await offers({ gender: 1 }, 0, 1)).toBe(0);
  expect(await offers({ gender: 2 }, 0)).toBe(0);
  expect(await offers({ gender: 2 }, 500, 1)).toBe(0);
  expect(await offers(undefined, 0, 1)).toBe(0);
});

test('counts the cards for the room that was entered last', async () => {
  const count = (type: number) => roomAction.doGetLinkCardCount(type);
  vi.spyOn(sources, 'latestRoom').mockReturnValue(new RoomInfo({ creator: new UserInfo({ id: 9 }) }));
  answer(0, { card_list: [null, { num: 2 }, { link_type: 1, num: 3 }, { link_type: 1, num: 4 }] });
  expect([await count(0), await count(1), await count(2)]).toEqual([2, 3, 0]);
  expect(sent()).toMatchObject({ link_type: 2, owner: 9 });
  answer(0, {});
  expect(await count(1)).toBe(0);
  for (const data of [{ card_list: [5] }, undefined]) {
    answer(0, data);
    expect(await count(1)).toBeUndefined();
  }
});

test('tells who is live; whatever else comes means nobody, but not a lost answer', async () => {
  answer(0, { 9: { uid: 9, room_id: 'r' }, 8: null });
  expect(await roomAction.doGetUserLiveInfo(9)).toMatchObject({ roomId: 'r' });
  expect(await roomAction.doGetUserLiveInfo(8)).toBeUndefined();
  expect(await roomAction.doGetUsersLiveStates(['9', '8'])).toHaveProperty('9');
  answer(0, ['odd']);
  expect(await roomAction.doGetUserLiveInfo(9)).toBeUndefined();
  expect(await roomAction.doGetUserLiveState(9)).toEqual({});
  answer(500);
  expect(await roomAction.doGetUserLiveState(9)).toBeUndefined();
});

test('reports broken streams only where the configuration asks for it', async () => {
  const report = () => roomAction.doReportLiveStatusException(2, 'l', { streamIds: ['a', 'b'] });
  expect(await report()).toBeNull();
  expect(sent()).toBeUndefined();
  vi.spyOn(sources, 'reportsStreamFailures').mockReturnValue(true);
  await report();
  expect(sent()).toEqual({ live_id: 'l', err_type: 2, stream_ids: 'a,b' });
});
