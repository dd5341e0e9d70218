/*
 * Checks the queue of red packets in a room: one arrives, is opened to show the shares, and is
 * closed before the next one arrives. The tests call `receive`, `open` and `close` themselves in
 * place of the animations, and the last one sends a packet through the room's message handling.
 * User 5 has a seat in each test and user 9 has none, which decides whether a packet has anything
 * to show.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { composeRow } from '#/features/room/rows';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomMsgSendRedPackets, PacketReceiverModel } from '#/model/live_room_msg';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import type { RoomRedPackets } from './red_packets_feature';

let room: RoomController;
let packets: RoomRedPackets;

beforeEach(async () => {
  // Set before the room is entered, so that timers started by it can be advanced by hand.
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  testServices();
  room = await enteredRoom({ roomType: 'SEVENROOM' });
  packets = room.redPackets as RoomRedPackets;
  const publisher = new UserInfo({ id: 5 });
  room.onLiveUsersController.onLiveItems[1]?.handleUserOnLive(
    new LiveRoomOnLiveUser(undefined, publisher, room.roomInfo, 'hers'),
  );
});
afterEach(() => {
  RoomAgent.unregisterRoomController(room);
  // The room ends while the fake clock is still in place; the real timers come back last.
  room.end();
  vi.useRealTimers();
});

/**
 * The share is ten times the id, so user 5 gets 50 and user 9 gets 90, and a mixed-up receiver
 * would show.
 */
const packetFor = (...ids: number[]) =>
  new LiveRoomMsgSendRedPackets({
    receivers: ids.map((id) => new PacketReceiverModel({ userInfo: new UserInfo({ id }), receiveCount: id * 10 })),
  });

test('Packets play one after the other, and each is closed once', () => {
  const [first, second, third] = [packetFor(9, 5), packetFor(5), packetFor(5)];
  for (const packet of [first, second, third]) packets.receive(packet);
  // Shares stay hidden while the packet is still arriving.
  expect([packets.arriving, packets.shareOf(5)]).toEqual([first, undefined]);
  packets.open(first);
  expect([packets.arriving, packets.shareOf(5)?.receiveCount]).toEqual([undefined, 50]);
  // Stands for several seats ending their animations. Only the first call may count: if the others
  // did too, `second` would be skipped.
  for (let seat = 0; seat < 3; seat++) packets.close(first);
  expect(packets.arriving).toBe(second);
});

test('No packet holds up the next: not one whose receivers have no seat, nor one that nobody plays', async () => {
  const [unseated, unseen, last] = [packetFor(9), packetFor(5), packetFor(5)];
  for (const packet of [unseated, unseen, last]) packets.receive(packet);
  // User 9 has no seat, so no animation would ever close this packet. Opening it must lead
  // straight to the next one.
  packets.open(unseated);
  expect([packets.arriving, packets.opened]).toEqual([unseen, undefined]);
  // Nobody opens or closes `unseen`, so only the passing of time can bring `last`.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(packets.arriving).toBe(last);
});

test('a red packet covers the seats', async () => {
  // The stub answers for any id, so reading the message needs no request for user data.
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (id) => new UserInfo({ id }));
  const { roomId = '' } = room.roomInfo;
  const extra = JSON.stringify({ user_id: 9, receiver_list: [{ user_id: 5, receive_count: 10 }] });
  const message = new RoomMessageCtrl(
    { targetId: roomId } as ImMessage,
    new UserInfo(),
    Kind.sendRedPackets,
    roomId,
    extra,
  );
  // Composing the row is what hands the packet to the queue; the test never calls `receive`
  // itself.
  await composeRow(room, message, {});
  expect(packets.arriving).toBeDefined();
});
