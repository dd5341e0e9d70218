import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { UserInfo } from '#/model/user';
import * as dialogs from '#/utils/dialog_util';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { offerFriendship } from './add_friend';
import { enteredRoom } from './test_room';

beforeEach(() => openApp({ '/index': { view: () => null } }, '/index'));

test.each([
  ['somebody who has blocked him', true, [false, false, 0, ['对方拒绝接收你的消息']]],
  ['anybody else', false, [true, true, 52, []]],
])(
  'a man asks for the friendship of %s on the mic: he pays only where it comes about',
  async (_, isBlocked, outcome) => {
    const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
    vi.spyOn(dialogs, 'showQuestion').mockResolvedValue(true);
    const [host, guest, me] = [world.settle('主', 1), world.settle('客', 1), as(world.settle('我', 2))];
    const place = world.rooms.open(host.id, 'LIVE', {});
    world.rooms.sit(place, guest);
    world.money.earn(me.id, 'diamond', 1000, '充值');
    world.blocks.set(guest.id, me.id, isBlocked);
    const { num } = world.money.of(me.id, 'diamond');
    const room = await enteredRoom({ roomId: place.id, liveId: place.liveId, owner: host.id });
    const isFriend = await offerFriendship(new UserInfo({ id: guest.id }), room);
    const paid = num - world.money.of(me.id, 'diamond').num;
    expect([isFriend, world.closeFriends.has(me.id, guest.id), paid, toast.mock.calls.flat()]).toEqual(outcome);
  },
);
