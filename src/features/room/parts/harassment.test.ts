import { afterEach, expect, test } from 'vitest';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { RoomAgent } from '#/features/room/room_agent';
import type { Stream } from '#/platform/stream/types';
import { as, world } from '../../../../sandbox/test_services';
import { enteredRoom, stream } from '../test_room';

const blackList = UserBlackListCacheManager.instance;

afterEach(() => RoomAgent.leaveAllRoom());

/** The user's own, with a guest in it. */
function openHall() {
  const [guest, me] = [world.settle('客', 2), as(world.settle('主', 1))];
  const hall = world.rooms.open(me.id, 'ROOMCHAT', {});
  world.rooms.enter(hall, guest.id);
  const about = { roomId: hall.id, liveId: hall.liveId, owner: me.id, roomType: 'ROOMCHAT' };
  return {
    guest: guest.id,
    enter: (streams: Stream[] = []) => enteredRoom(about, streams, 'host'),
    isOpen: () => world.isOpenTo(hall.id, guest.id),
  };
}

test.each([
  ['there', async () => {}],
  ['once the user has left it', () => RoomAgent.leaveAllRoom()],
])('whoever is blocked in a hall is out, and may come back as he is taken off the black list: %s', async (_, leave) => {
  const { guest, enter, isOpen } = openHall();
  await enter();
  await blackList.addUserToBlackList(guest);
  expect(isOpen()).toBe(false);
  await leave();
  await blackList.removeUserFromBlackList(guest);
  if (!RoomAgent.getLatestJoinRoom()) await enter();
  await expect.poll(isOpen).toBe(true);
});

test('whom she has blocked meanwhile goes from the mic of her hall as she comes back to it', async () => {
  const { guest, enter } = openHall();
  await blackList.addUserToBlackList(guest);
  expect(world.rooms.with(guest)).toBeDefined();
  await enter([stream(guest, 1)]);
  await expect.poll(() => world.rooms.with(guest)).toBeUndefined();
});
