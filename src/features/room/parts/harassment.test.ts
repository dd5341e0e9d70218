import { afterEach, expect, test } from 'vitest';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { RoomAgent } from '#/features/room/room_agent';
import { as, world } from '../../../../sandbox/test_services';
import { enteredRoom } from '../test_room';

afterEach(() => RoomAgent.leaveAllRoom());

test('whoever is blocked in a hall is out, and may come back as soon as he is taken off the black list', async () => {
  const [guest, me] = [world.settle('客', 2), as(world.settle('主', 1))];
  const hall = world.rooms.open(me.id, 'ROOMPLAY', {});
  world.rooms.enter(hall, guest.id);
  await enteredRoom({ roomId: hall.id, liveId: hall.liveId, owner: me.id, roomType: 'ROOMPLAY' }, [], 'host');
  const blackList = UserBlackListCacheManager.instance;
  await blackList.addUserToBlackList(guest.id);
  expect(world.isOpenTo(hall.id, guest.id)).toBe(false);
  await blackList.removeUserFromBlackList(guest.id);
  await expect.poll(() => world.isOpenTo(hall.id, guest.id)).toBe(true);
});
