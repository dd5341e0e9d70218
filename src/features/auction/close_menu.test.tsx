/*
 * Opens the panel with the ways out once for each kind of user and compares the words on its
 * buttons, order included. Each case builds a new room with an owner, an auctioneer, a guest of
 * honour and a bidder, and logs on as one of the ids. The log-on comes before the panel opens,
 * since the panel reads the user while it draws.
 */
import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { showPlayRoomClose } from './close_menu';

/**
 * WATCHER is put in no place of the room below, which makes it the case without a seat.
 */
const [OWNER, STAR, VIP, FAN, WATCHER] = [1, 3, 4, 5, 6];
const one = (id: number) => new UserInfo({ id });

// The user is kept in a shared instance and would otherwise still be logged on in the next case.
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each<[who: string, uid: number, role: RoomUserRole, ways: string[]]>([
  ['the owner', OWNER, 'host', ['离开房间', '关闭房间']],
  ['a guest of honour', VIP, 'audience', ['离开座位', '退出房间']],
  ['one of the best bidders', FAN, 'audience', ['离开座位', '退出房间']],
  ['the auctioneer', STAR, 'audience', ['离开座位', '退出房间']],
  ['a viewer', WATCHER, 'audience', ['退出房间']],
])('the ways out for %s', async (_who, uid, role, ways) => {
  openApp({ '/play_room': { view: () => null } }, '/play_room');
  render(<Navigator />);
  Dadavav.instance.currentLogonUser = one(uid);
  const room = testRoom({ roomId: 'r1', roomType: 'ROOMPLAY', creator: one(OWNER) });
  room.role = role;
  const { infoController: info, rankController: rank, vipController: vips } = room.auction ?? {};
  Object.assign(info ?? {}, { auctioneer: one(STAR), gift: new GiftModel({ id: 9 }) });
  vips?.updateVip({ v1: one(VIP) });
  rank?.updateBidder([one(FAN)]);
  await act(async () => showPlayRoomClose(room));
  // The two areas that merely fold the panel up have a label but no button role, so they don't
  // appear in this list.
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(ways);
});
