/*
 * Tests the moderation of rooms from the app's side: the app's real actions and harassment
 * controller run against the sandbox's world. `as` chooses the user in whose name the next
 * requests are sent, so its place between the calls matters. `open` builds the room and the
 * controller that the tests share in form, while the world itself is one object for the whole
 * file. What the app believes is then compared with what the world and the streaming service hold.
 */
import { expect, test, vi } from 'vitest';
import { auctionAction } from '#/api/auction_action';
import { roomAction } from '#/api/room_action';
import { Failure, type FromService, type Login } from '#/platform/stream/protocol';
import { testRoom } from '../../src/features/room/test_room';
import type { Device } from '../im/messages';
import { as, world } from '../test_services';
import { invitedOf } from '../world/karaoke_rooms';
import type { RoomKind } from '../world/rooms';
import type { Person } from '../world/world';

/** A host's app in her own room, and a guest. */
function open(kind: RoomKind = 'LIVE') {
  // The guest's noble rank is emptied because a high rank gets past a block, as the first test
  // shows at its end.
  const [host, guest] = [world.settle('红娘新雨', 1, 1), world.settle('路人', 2)];
  guest.noble_info = {};
  const place = world.rooms.open(host.id, kind, {});
  const { id: roomId, liveId } = place;
  as(host);
  const { harassmentController } = testRoom({ roomId, liveId, roomType: kind, owner: host.id });
  return { host, guest, place, ids: [roomId, liveId] as const, harassmentController };
}

const account = ({ id, nick, portrait }: Person) => ({ id, nick, portrait }) as never;

/** What the streaming service sends to a user's app. */
function stream({ id }: Person, roomId: string) {
  // The array is returned at once and goes on filling, so a test can look later for messages that
  // came after the login.
  const said: FromService[] = [];
  const login: Login = { type: 'login', client: 'app', roomId, userId: String(id), userName: '', role: 2 };
  world.streaming.connect({ send: (message) => said.push(message), close() {} }).receive(login);
  return said;
}

const phone = ({ id: user }: Person): Device => ({ user, id: 'phone', send() {}, close() {} });

test('a removed user can’t enter the room in any way until the ban is lifted', async () => {
  const { host, guest, place, ids, harassmentController: order } = open('ROOMCHAT');
  const device = phone(guest);
  world.messages.enter(device, { again: false, rooms: [] });
  // Tries five ways in and gives one value for each: the codes of three requests, the code of the
  // streaming login, and 0 or 1 for the group chat. The requests are made as the guest, but it
  // ends as the host, so the controller's next call is hers.
  const ways = async () => {
    // Renewed on each run, so that a refusal can't come from a lacking invitation.
    invitedOf(place).add(guest.id);
    as(guest);
    const answers = [
      await roomAction.doJoin(...ids),
      await auctionAction.doUpdateRole('chat', 'add', guest.id, ids[1], null, { slot: '2' }),
      await roomAction.doConfirmJoinLive(...ids),
    ];
    const [login] = stream(guest, ids[0]);
    as(host);
    return [
      ...answers.map((answer) => answer?.errorCode),
      login?.type === 'login' && login.code,
      world.messages.join(device, ids[0]) ? 0 : 1,
    ];
  };
  expect(await ways()).toEqual([0, 0, 0, 0, 0]);
  // A second connection, opened while entry is still allowed; it has to receive the kick.
  const before = stream(guest, ids[0]);

  await order.addUserToKickOutList(account(guest), 1);
  expect(world.rooms.with(guest.id)).toBeUndefined();
  // The block of the host further down must give exactly the same codes as this ban.
  expect(await ways()).toEqual([1003, 1003, 1003, Failure.Refused, 1]);
  // The app doesn't leave by itself.
  await vi.waitFor(() => expect(before.at(-1)?.type).toBe('kickOut'), 4000);
  expect(world.streaming.usersOf(place.id)).toEqual([]);

  await order.kickOutUsers.refresh();
  // The ban was given as 1 and is listed in milliseconds: 1 hour is 3,600,000.
  expect(order.kickOutUsers.rows).toMatchObject([{ id: guest.id, duration: 3_600_000 }]);
  await order.removeUserFromKickOutList(account(guest));
  expect(order.kickOutUsers.rows).toEqual([]);
  expect(await ways()).toEqual([0, 0, 0, 0, 0]);

  // Set directly in the world, without the controller, so this checks the block alone after the
  // ban has been lifted.
  world.blocks.set(host.id, guest.id);
  expect(await ways()).toEqual([1003, 1003, 1003, Failure.Refused, 1]);
  guest.noble_info = { noble: 32 }; // kings can enter despite a block
  expect(await ways()).toEqual([0, 0, 0, 0, 0]);
});

test('only hosts, managers and administrators can moderate a room', async () => {
  const { host, guest, ids, harassmentController: order } = open('ROOMCHAT');
  const [manager, other] = [world.settle('管理甲', 1), world.settle('管理乙', 1)];
  for (const { id } of [manager, other]) await roomAction.addUserToAdminInChatRoom(order.roomInfo, id);
  // Each row is tried as a ban on talking and as a removal, and both must give the same code. The
  // refused rows come first, while everybody concerned is still in good standing; the last two
  // really take effect.
  const tries: [who: Person, whom: Person, code: number][] = [
    [guest, manager, 403],
    [manager, host, 403],
    [manager, other, 403],
    [manager, guest, 0],
    [host, other, 0],
  ];
  for (const [who, whom, code] of tries) {
    as(who);
    const answers = [
      await order.addUserToBanList(account(whom), 10),
      await order.addUserToKickOutList(account(whom), 1),
    ];
    // The nicks stand on both sides only to show which row failed.
    expect([who.nick, whom.nick, ...answers.map(({ errorCode }) => errorCode)]).toEqual([
      who.nick,
      whom.nick,
      code,
      code,
    ]);
  }
  as(manager);
  // Someone who already sits in a LIVE room; not even a manager can pull that user onto a mic
  // here.
  const busy = world.rooms.all('LIVE')[0]?.seats.get(1) ?? 0;
  const pull = await auctionAction.doUpdateRole('chat', 'add', busy, ids[1], null, { slot: '2' });
  expect(pull?.errorCode).toBe(1007);
});

test('a state is loaded once, and stays as it was when a change is refused', async () => {
  const { guest, harassmentController: order } = open();
  const asked = vi.spyOn(roomAction, 'doGetHarassmentState');
  expect(await order.doQueryUserHarassmentState(account(guest))).toBe(true);
  expect((await order.queryUserBanState(account(guest)))?.remaining).toBe(0);
  await order.addUserToBanList(account(guest), 10);
  // Ten minutes are 600 seconds; the margin leaves almost two for the test itself.
  expect((await order.queryUserBanState(account(guest)))?.remaining).toBeGreaterThan(598);
  // Three questions and one ban have passed, yet the state was requested once, so the ban must
  // have updated the loaded state.
  expect(asked).toHaveBeenCalledOnce();

  // Makes the next lifting of the ban fail. The same call right after it succeeds, so the fault is
  // used up by one request.
  world.faults.order({ at: '/api/room/chat_rollback', code: 500 });
  await order.removeUserFromBanList(account(guest));
  expect((await order.queryUserBanState(account(guest)))?.remaining).toBeGreaterThan(0);
  await order.removeUserFromBanList(account(guest));
  expect((await order.queryUserBanState(account(guest)))?.remaining).toBe(0);
  // Just one more load for the refused and the repeated change together.
  expect(asked).toHaveBeenCalledTimes(2);
});
