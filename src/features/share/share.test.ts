/*
 * Tests sharing without a server or a real chat: what WeChat is given for a room, what happens to
 * the sheet and the card after the confirmation, and when fans may be called. Spies replace the
 * dialogs, the cards and the requests. The length of nav.stack tells whether the sheet is still
 * open.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { nav, openApp, showSheet } from '#/base/navigation';
import * as questions from '#/components/dialog/confirm_dialog';
import * as cards from '#/features/chat/send_cards';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import * as toasts from '#/utils/toast/toast_util';
import { CallTogether } from './call_together';
import { offerToSend } from './send_shared';
import { H5Share, pageOf, type Shared } from './shared';

/**
 * Has the id of the user whom beforeEach logs on, so the rooms here are his own.
 */
const creator = new UserInfo({ id: 2, nick: '晓月', portrait: 'https://pictures.example/face.png' });

beforeEach(() => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 2 });
});

const PAGES = '找对象，上暖柚！暖柚-视频交友云相亲';

test.each([
  [
    'ROOMCHAT',
    '我正在唱歌聊天，你也一起来玩玩呀',
    '找对象，交友聊天，唱歌来暖柚',
    '/innerapp-2021/chat-room-share/index.html',
  ],
  ['ROOMPLAY', '我正在拍卖交朋友，过来捧个场呗', PAGES, '/innerapp/auction-room/index.html'],
  ['VOICE', '我正在唱歌聊天，你也一起来玩玩呀', PAGES, '/www/index/index.html'],
])('what WeChat shows of a %s', async (roomType, title, description, path) => {
  const room = new RoomInfo({ roomType, roomId: '8', owner: 0, creator });
  const about = { uid: 2, room_id: '8', room_name: '晓月' };
  expect(await pageOf({ type: 'room', room })).toMatchObject({ title, description, path, about });
});

// Each row holds what sending resolves to and the calls expected of onSent, each call being a list
// of arguments.
test.each([
  ['was sent', {}, [[{ id: 7, name: '小雨', target_type: 1 }]]],
  ['was not sent', undefined, []],
])('what a web page hears of a card that %s', async (_, row, told) => {
  vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(cards, 'sendPrivateH5CustomSharedMsg').mockResolvedValue(row as never);
  openApp({ '/': { view: () => null } }, '/');
  // Puts a second route on the stack, which offerToSend gets as its sheet. The expected length of
  // 1 means that it was removed, whether or not the card was sent.
  void showSheet(null);
  const onSent = vi.fn();
  const shared: Shared = { type: 'h5', page: H5Share.fromJson({}), data: {}, onSent };
  await offerToSend(shared, new UserInfo({ id: 7, nick: '小雨' }), nav.current);
  expect([onSent.mock.calls, nav.stack.length]).toEqual([told, 1]);
});

test('cancelling leaves the list open and sends nothing', async () => {
  const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  const send = vi.spyOn(cards, 'sendGroupRoomCardCtrlMsg');
  openApp({ '/': { view: () => null } }, '/');
  void showSheet(null);
  // The club without a gname is asked about under a title made from its owner's nick.
  const owner = new UserBase({ uid: 4, nick: '晓月' });
  for (const club of [new Group({ gid: 3, gname: '夜跑' }), new Group({ gid: 4, owner })])
    await offerToSend({ type: 'room', room: new RoomInfo() }, club, nav.current);
  expect(ask.mock.calls.map(([{ content }]) => content)).toEqual([
    '是否将该内容分享到夜跑',
    '是否将该内容分享到晓月的相亲吧',
  ]);
  expect([send.mock.calls, nav.stack.length]).toEqual([[], 2]);
});

// Each row holds the seconds since the last call, the progress and the number of calls let
// through. 10,799 of 10,800 seconds is just below 1, so call() does nothing.
test.each([
  ['never', undefined, 1, 1],
  ['a second too recently', 10_799, 10_799 / 10_800, 0],
  ['three hours ago', 10_800, 1, 1],
])('fans who were called %s', async (_, ago, progress, calls) => {
  const now = 1_700_000_000;
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockReturnValue(now);
  // A num of 6 equals the daily number in CallTogether, so each successful call also opens the
  // explanation.
  const about = { last_time: ago === undefined ? 0 : now - ago, num: 6 };
  vi.spyOn(auctionAction, 'doGetCallTogetherInfo').mockResolvedValue(new ApiResponse(0, '', about));
  const call = vi.spyOn(auctionAction, 'doCallTogether').mockResolvedValue(new ApiResponse(0));
  const explain = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(undefined);
  const done = vi.fn();
  const fans = new CallTogether(new RoomInfo({ liveId: '9', roomType: 'ROOMPLAY', creator }), done).begin();
  // num starts at 0, so 6 shows that the answer to onInit has been read.
  await vi.waitFor(() => expect(fans.num).toBe(6));
  expect(fans.progress).toBe(progress);
  fans.call();
  // call() returns nothing to wait for. Where it was refused, nothing is under way and this passes
  // at once.
  await vi.waitFor(() => expect(fans.calling.isUnderWay()).toBe(false));
  expect([call, done, explain].map(({ mock }) => mock.calls.length)).toEqual([calls, calls, calls]);
  fans.end();
});
