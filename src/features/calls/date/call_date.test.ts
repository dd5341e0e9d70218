import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { react } from '#/features/room/reactions';
import { maySend } from '#/features/room/senders';
import { testRoom, testServices } from '#/features/room/test_room';
import { LiveCompanyRoomActionModel } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { followPartner } from '../awaited_partners';
import * as price from '../price';
import { wayIntoCompanyRoom } from './way_in';

const host = new UserInfo({ id: 1, nick: '红娘', gender: Gender.female });
const she = new UserInfo({ id: 5, nick: '苏念', gender: Gender.female });
const he = new UserInfo({ id: 7, nick: '陈默', gender: Gender.male });
const watcher = new UserInfo({ id: 9, gender: Gender.male });
const start = LiveCompanyRoomActionModel.fromJson({
  room_info: { room_id: '2', live_id: '201', room_type: 'ROOM_COMPANY', owner: she.id },
  stream_id: '201_7',
});

const enter = { openCompanyRoom: vi.fn(async () => true), joinCompanyRoom: vi.fn(async () => true) };
let services: ReturnType<typeof testServices>;

beforeEach(() => {
  vi.useFakeTimers();
  openApp({ '/': { view: () => null } }, '/');
  services = testServices();
  wayIntoCompanyRoom.load = async () => enter as never;
  enter.openCompanyRoom.mockClear();
  enter.joinCompanyRoom.mockClear();
  vi.spyOn(price, 'canPayMinute').mockResolvedValue(true);
});
afterEach(() => registry.clear());

const settle = () => vi.advanceTimersByTimeAsync(0);

test('a lost answer keeps nobody from the dates that the host may offer', async () => {
  const ask = vi.spyOn(companyAction, 'doCheckHostInWhiteList').mockResolvedValueOnce(new ApiResponse(-1));
  ask.mockResolvedValue(new ApiResponse(0, '', { check_ret: true }));
  const { room } = roomOf(he);
  room.tell('onEntered');
  await vi.advanceTimersByTimeAsync(10_000);
  expect([room.convertCompanyController.isHostInWhiteList, ask.mock.calls.length]).toEqual([true, 2]);
});

/** A live room with both guests on its mic, as one of them sees it. */
function roomOf(me: UserInfo) {
  Dadavav.instance.currentLogonUser = me;
  const room = testRoom({ roomId: '1', owner: host.id, creator: host });
  room.role = me === host ? 'host' : me === watcher ? 'audience' : 'guest';
  for (const [pos, publisher] of [host, she, he].entries()) {
    const seat = room.onLiveUsersController.onLiveItems[pos];
    const { roomInfo } = room;
    if (seat) seat.onLiveUser = LiveRoomOnLiveUser.fromValues({ publisher, roomInfo, streamId: `${pos}`, pos });
  }
  vi.spyOn(room.mic, 'handleGuestOffLive').mockResolvedValue();
  const hear = async (from: UserInfo, kind: Kind, extra: object = {}) => {
    const rcMsg = { targetId: '1', senderUserId: String(from.id) } as ImMessage;
    const message = new RoomMessageCtrl(rcMsg, from, kind, '1', JSON.stringify(extra));
    if (maySend(room, message)) await react(room, message);
    await settle();
  };
  return { room, date: room.convertCompanyController, carry: room.carryLiveUserToCompanyController, hear };
}

const [ASK, ANSWER, INVITE, INVITED] = [
  Kind.requestToConvertRoomCompany,
  Kind.responseToConvertRoomCompany,
  Kind.requestToCarryToRoomCompany,
  Kind.responseToCarryToRoomCompany,
];
const YES = { action_type: 1 };
const NO = { action_type: 0 };

test('who asks has agreed, and nobody else has', async () => {
  const { date, hear } = roomOf(he);
  await hear(she, ASK);
  expect([...(date.request?.agreed ?? [])]).toEqual([she.id]);
  date.refuse();
  await hear(host, ASK);
  expect([...(date.request?.agreed ?? [])]).toEqual([]);
});

test('the audience isn’t asked, and nothing that it hears makes it agree', async () => {
  const { date, hear } = roomOf(watcher);
  await hear(host, ASK);
  await hear(she, ANSWER, YES);
  expect(date.request).toBeUndefined();
});

test('those who only watch see invitations of people on the mic, not of strangers who watch as well', async () => {
  const { carry, hear } = roomOf(new UserInfo({ id: 8, gender: Gender.male }));
  await hear(watcher, INVITE, { carry_user_id: she.id, visible_to_all: 1 });
  expect([carry.request, nav.stack.length]).toEqual([undefined, 1]);
  await hear(he, INVITE, { carry_user_id: she.id, visible_to_all: 1 });
  expect([carry.request?.sendUser.id, nav.stack.length]).toEqual([he.id, 2]);
});

test('she says yes before she opens the room, and leaves only when it stands', async () => {
  const { room, date, hear } = roomOf(she);
  await hear(host, ASK);
  await hear(he, ANSWER, YES);
  expect(enter.openCompanyRoom).not.toHaveBeenCalled();
  enter.openCompanyRoom.mockImplementationOnce(async () => {
    expect(services.said.map(([kind]) => kind)).toContain('responseToConvertRoomCompany');
    expect(room.leaveRoom).not.toHaveBeenCalled();
    return false;
  });
  await Promise.all([date.agreeing.run(), date.agreeing.run()]);
  await settle();
  expect(enter.openCompanyRoom).toHaveBeenCalledOnce();
  expect(room.leaveRoom).not.toHaveBeenCalled(); // the server refused, so the user stays in the room
});

test.each<[what: string, happens: (scene: ReturnType<typeof roomOf>) => unknown, follows: boolean]>([
  ['he hasn’t answered', () => {}, false],
  ['he has agreed', ({ date }) => date.agreeing.run(), true],
  ['he has refused', ({ date }) => date.refuse(), false],
  [
    'he has agreed and closed it',
    async ({ date }) => {
      await date.agreeing.run();
      nav.current?.close();
    },
    false,
  ],
  [
    'she refuses after his yes',
    async ({ date, hear }) => {
      await date.agreeing.run();
      await hear(she, ANSWER, NO);
    },
    false,
  ],
  [
    'it has taken too long',
    async ({ date }) => {
      await date.agreeing.run();
      await vi.advanceTimersByTimeAsync(31_000);
    },
    false,
  ],
  [
    'he has left the mic after both had agreed',
    async ({ date, hear, room }) => {
      await date.agreeing.run();
      await hear(she, ANSWER, YES);
      room.tell('onOffLive');
    },
    false,
  ],
  [
    'he has left the room',
    async ({ date, room }) => {
      await date.agreeing.run();
      room.end();
    },
    false,
  ],
])('when %s, he follows her or doesn’t', async (_, happens, follows) => {
  const scene = roomOf(he);
  await scene.hear(host, ASK);
  await happens(scene);
  await settle();
  await followPartner(watcher.id, start);
  await followPartner(she.id, start);
  await settle();
  expect(enter.joinCompanyRoom).toHaveBeenCalledTimes(follows ? 1 : 0);
});

test('a second request waits until it is time for one, whoever asked first', async () => {
  const { date, hear } = roomOf(he);
  await hear(she, ASK);
  date.refuse();
  await vi.advanceTimersByTimeAsync(60_000);
  await date.onConvertCompanyRoomBtnTap();
  expect(services.toast.at(-1)).toBe('1分钟内只能发起一次去小屋约会邀请哦，请等会再试～');
});

test('who has an invitation to think about is busy for others', async () => {
  const { carry, hear } = roomOf(she);
  await hear(watcher, INVITE, { carry_user_id: she.id });
  expect(carry.request?.sendUser.id).toBe(watcher.id);
  await hear(he, INVITE, { carry_user_id: she.id });
  expect(services.said.at(-1)).toMatchObject([
    'responseToCarryToRoomCompany',
    '1',
    { action_type: 2, to_uids: [he.id, host.id] },
  ]);
  await hear(he, INVITED, YES); // without a request
  expect(enter.openCompanyRoom).not.toHaveBeenCalled();
  await carry.agreeing.run();
  await settle();
  expect(enter.openCompanyRoom).toHaveBeenCalledWith(
    watcher.id,
    'LIVE',
    expect.objectContaining({ startWay: 'carry_to_company' }),
  );
});

test('he takes back his invitation, and she isn’t left to agree to it', async () => {
  const his = roomOf(he);
  const invite = his.carry.onCarryToCompanyRoomBtnTap(his.room.onLiveUsersController.onLiveItems[1]);
  await settle();
  nav.current?.close(true);
  await invite;
  await settle();
  if (his.carry.request) his.carry.dismiss(his.carry.request);
  const taken = services.said.at(-1);
  expect(taken).toMatchObject(['responseToCarryToRoomCompany', '1', { action_type: 0, to_uids: [she.id, host.id] }]);

  const hers = roomOf(she);
  await hers.hear(he, INVITE, { carry_user_id: she.id });
  await hers.hear(he, INVITED, NO);
  expect([hers.carry.request, services.toast.at(-1)]).toEqual([undefined, '陈默拒绝了去小屋约会邀请']);
});

test.each<[who: string, pos: number, isOver: boolean]>([
  ['the host, who has invited him,', 0, true],
  ['the other guest', 1, false],
])('an invitation to him when %s leaves the mic', async (_, pos, isOver) => {
  const { room, carry, hear } = roomOf(he);
  await hear(host, INVITE, { carry_user_id: he.id });
  const user = room.onLiveUsersController.onLiveItems[pos]?.onLiveUser;
  if (user) room.tell('onSeatLeft', user);
  expect(!carry.request).toBe(isOver);
});
