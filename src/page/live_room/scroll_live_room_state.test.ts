import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DatingQueryResponse, datingAction } from '#/api/dating_action';
import { emiter } from '#/base/events';
import * as seats from '#/features/room/pre_check';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { type Connection, connectivity } from '#/platform/device/connectivity';
import * as toasts from '#/utils/toast/toast_util';
import { ScrollLiveRoomState } from './scroll_live_room_state';

const ME = 7;
/** By their ids, the owners of rooms. */
const OWNERS = [...' abcdefg'];
const chosen = new RoomInfo({ roomId: 'me', roomType: 'LIVE', owner: 1 });
let answers: string[];
let swipe: ScrollLiveRoomState;
let tellConnection: (connection: Connection) => void;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(connectivity, 'onChange').mockImplementation((listener) => {
    tellConnection = listener;
    return () => {};
  });
  vi.spyOn(Math, 'random').mockReturnValue(0.99); // keeps the order
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME });
  vi.spyOn(datingAction, 'doGetList').mockImplementation(async () => {
    const ids = (answers.shift() ?? '').split(' ').filter(Boolean);
    if (ids[0] === 'failed') return new DatingQueryResponse({ errorCode: 500 });
    const roomList = ids.map((roomId) => {
      const roomType = roomId === 'voice' ? 'VOICE' : 'LIVE';
      return new RoomInfo({ roomId, roomType, owner: OWNERS.indexOf(roomId) });
    });
    return new DatingQueryResponse({ roomList, received: ids.length });
  });
});
afterEach(() => {
  swipe.end();
  Dadavav.instance.currentLogonUser = undefined;
});

const settle = () => vi.advanceTimersByTimeAsync(0);
const row = () => swipe.pages.map(({ room }) => room.roomId).join(' ');

async function open(...pages: string[]) {
  answers = pages;
  const roomUser = { user: new UserInfo({ id: ME }), role: 'audience' } as const;
  const way = { jumpSource: 'hall', sourceParam: 'x', beInvitedByHost: true, showGiftWrap: true, actionToken: 'mine' };
  swipe = new ScrollLiveRoomState({ roomInfo: chosen, roomUser, ...way }).begin();
  await settle();
}

test.each([
  ['', 'me'],
  ['me voice', 'me'],
  ['a b c', 'me a b c'],
  ['a voice b me c d', 'a me b c d'],
  ['a b c d e f g', 'a b me c d e f g'],
])('among "%s" the chosen room stands in the middle: "%s"', async (others, all) => {
  await open(others);
  expect(row()).toBe(all);
});

test('a room that stayed alone gets others on both sides once the network is back', async () => {
  await open('failed', 'a b c d');
  tellConnection('none');
  await settle();
  expect(row()).toBe('me');
  tellConnection('wifi');
  await settle();
  expect(row()).toBe('a me b c d');
});

test('only the chosen room has the invitation, and only until another was seen', async () => {
  await open('a b c');
  const [first, second] = swipe.pages;
  if (!first || !second) throw new Error('no rooms');
  expect(swipe.propsOf(first)).toMatchObject({ jumpSource: 'hall', beInvitedByHost: true, actionToken: 'mine' });
  const come = { jumpSource: 'slide_room', showBgCoverFilter: true };
  expect(swipe.propsOf(second)).toMatchObject(come);
  swipe.turned(1);
  swipe.turned(0);
  const again = swipe.propsOf(first);
  expect(again).toMatchObject(come);
  expect([again.beInvitedByHost, again.showGiftWrap, again.sourceParam]).toEqual([undefined, undefined, undefined]);
});

test('rooms come in above only while nothing moves', async () => {
  await open('a b c', 'x y', 'z');
  swipe.turning(0.4);
  swipe.turned(1);
  swipe.turning(0.6);
  swipe.turned(0);
  await settle();
  expect(row()).toBe('me a b c');
  swipe.rested();
  expect(row()).toBe('x y me a b c');
});

test('nobody swipes before the first room is entered, nor away from a mic', async () => {
  await open('a');
  const jumpTo = vi.fn();
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  Object.assign(swipe.view, { current: { jumpTo } });
  const locked = [swipe.isLocked];
  emiter.emit('join_room_success');
  locked.push(swipe.isLocked);
  swipe.turning(0.3);
  expect(jumpTo).not.toHaveBeenCalled();

  vi.spyOn(seats, 'isUserOnLive').mockReturnValue(true);
  locked.push(swipe.isLocked);
  swipe.turning(0.4);
  swipe.turned(1);
  swipe.turning(1);
  expect([locked, jumpTo.mock.calls, toast.mock.calls]).toEqual([
    [true, false, true],
    [[0], [0]],
    [['正在上麦，无法跳转'], ['正在上麦，无法跳转']],
  ]);
});
