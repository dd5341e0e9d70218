import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { UserInfo } from '#/model/user';
import * as dialogs from '#/utils/dialog_util';
import { as, world } from '../../../sandbox/test_services';
import { offerFriendship } from './add_friend';
import { enteredRoom } from './test_room';

beforeEach(() => openApp({ '/index': { view: () => null } }, '/index'));

test('a man pays for the friendship of a woman on the mic', async () => {
  const [host, guest, me] = [world.settle('主', 1), world.settle('客', 1), as(world.settle('我', 2))];
  const place = world.rooms.open(host.id, 'LIVE', {});
  world.rooms.sit(place, guest);
  world.money.earn(me.id, 'diamond', 1000, '充值');
  const { num } = world.money.of(me.id, 'diamond');
  const room = await enteredRoom({ roomId: place.id, liveId: place.liveId, owner: host.id });
  vi.spyOn(dialogs, 'showQuestion').mockResolvedValue(true as never);
  expect(await offerFriendship(new UserInfo({ id: guest.id }), room)).toBe(true);
  expect(num - world.money.of(me.id, 'diamond').num).toBe(52);
  expect(world.closeFriends.has(me.id, guest.id)).toBe(true);
});
