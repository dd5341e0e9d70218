import { beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as addFriend from '#/features/avatar/add_friend_dialog';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import * as dialogs from '#/utils/dialog_util';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { offerFriendship, showAddFriend } from './add_friend';
import { enteredRoom, testRoom } from './test_room';

beforeEach(() => openApp({ '/index': { view: () => null }, '/personal/wallet': { view: () => null } }, '/index'));

test.each<[who: string, meanwhile: (her: number, him: number) => unknown, ...outcome: unknown[]]>([
  ['somebody', () => {}, true, 52, []],
  ['who has just paid for his', (her, him) => world.closeFriends.set(him, her), true, 0, []],
])(
  'a man pays for the friendship of a woman on the mic only where it takes that: %s',
  async (_, meanwhile, ...outcome) => {
    const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
    const [host, guest, me] = [world.settle('主', 1), world.settle('客', 1), as(world.settle('我', 2))];
    const place = world.rooms.open(host.id, 'LIVE', {});
    world.rooms.sit(place, guest);
    world.money.earn(me.id, 'diamond', 1000, '充值');
    const { num } = world.money.of(me.id, 'diamond');
    const room = await enteredRoom({ roomId: place.id, liveId: place.liveId, owner: host.id });
    vi.spyOn(dialogs, 'showQuestion').mockImplementation(async () => {
      meanwhile(guest.id, me.id);
      return true as never;
    });
    const isFriend = await offerFriendship(new UserInfo({ id: guest.id }), room);
    const paid = num - world.money.of(me.id, 'diamond').num;
    expect([isFriend, paid, toast.mock.calls.flat()]).toEqual(outcome);
    expect(world.closeFriends.has(me.id, guest.id)).toBe(isFriend);
  },
);

test('whoever has gone on to something else still reads that he has a new friend', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  Object.assign(DorvZTConfigManager.instance, { isUseNewTurnPrivate: true });
  const { privateRoomJoinLiveConfig: prices } = DorvZTConfigManager.instance;
  vi.spyOn(DorvZTConfigManager.instance, 'queryPrivateRoomJoinLiveConfig').mockResolvedValue(prices);
  vi.spyOn(addFriend, 'showAddFriendDialog').mockImplementation(async () => {
    void nav.push('/personal/wallet');
    return true;
  });
  const room = testRoom({ roomId: '1', owner: 1, roomType: 'LIVE' });
  await showAddFriend(new UserInfo({ id: 5, gender: Gender.female }), room);
  expect([nav.current.name, toast.mock.calls.flat()]).toEqual(['/personal/wallet', ['您已添加对方为密友']]);
  room.end();
});
