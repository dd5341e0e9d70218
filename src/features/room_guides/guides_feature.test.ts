import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { guideAction } from '#/api/guide_action';
import { nav, openApp, showSheet } from '#/base/navigation';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { react } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, promptAtOnce, stream, testPhone, testServices } from '#/features/room/test_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { JoinRoomConfigModel, LiveRoomConfigModel } from '#/model/live_room_config';
import { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { Balance } from '#/model/wallet';
import type { ImMessage } from '#/platform/im/types';
import * as dialogs from './guide_dialogs';

const [HOST, WOMAN, MAN] = [1, 8, 9];
/** Somebody else in each test: what he has seen is counted for good. */
let me = 100;
let seen: string[];
let isPaid: boolean;
/** Closes the last one. */
let close: (isGiven?: boolean) => void;

vi.mock('./guide_dialogs', () => ({
  showFollowBottomDialog: vi.fn(),
  showLinkInviteDialog: vi.fn(),
  showFavorableReminderDialog: vi.fn(),
}));

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-01T12:00') });
  testPhone();
  testServices();
  seen = [];
  isPaid = false;
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ++me, gender: Gender.male, session: 's' });
  const open = (name: string) => () => {
    seen.push(name);
    return new Promise<undefined>((done) => {
      close = done as typeof close;
    });
  };
  vi.mocked(dialogs.showFollowBottomDialog).mockImplementation(open('follow'));
  vi.mocked(dialogs.showLinkInviteDialog).mockImplementation(open('mic'));
  vi.mocked(dialogs.showFavorableReminderDialog).mockImplementation((_room, { user }) => open(`gift ${user.id}`)());
  vi.spyOn(userCharge, 'getIsPaid').mockImplementation(async () => isPaid);
  vi.spyOn(guideAction, 'queryLiveRoomGuideConfig').mockImplementation(async () =>
    Object.assign(new LiveRoomGuideConfigData(), {
      followRemindInfoText: ['follow'],
      inviteRemindInfoText: ['come'],
      guideGifts: [new GiftModel()],
      otherGifts: [new GiftModel()],
    }),
  );
  promptAtOnce();
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function enter(seated = [HOST, WOMAN], roomId = 'r1', roomType = 'LIVE') {
  const about = {
    roomId,
    roomType,
    owner: HOST,
    creator: new UserInfo({ id: HOST }),
    joinRoomConfig: new JoinRoomConfigModel({ roomUserConfig: new LiveRoomConfigModel() }),
  };
  const room = await enteredRoom(
    about,
    seated.map((id, seat) => stream(id, seat)),
  );
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  return room;
}

const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
/** Closes whatever comes at once. */
async function watch(seconds: number) {
  for (let i = 0; i < seconds; i++) {
    await wait(1);
    close?.();
  }
}

test('each comes after its time; a reminder without a gift comes again later, until its limit', async () => {
  await enter();
  await wait(19);
  expect(seen).toEqual([]);
  await watch(42);
  expect(seen).toEqual(['follow', 'mic', `gift ${WOMAN}`]);
  await watch(1000);
  expect(seen.slice(3)).toEqual([`gift ${WOMAN}`, `gift ${WOMAN}`]);
});

test('they also come where the server’s first answer was lost', async () => {
  vi.mocked(guideAction.queryLiveRoomGuideConfig).mockResolvedValueOnce(undefined);
  await enter();
  await watch(65);
  expect(seen).toEqual(['follow', 'mic', `gift ${WOMAN}`]);
});

test.each<[who: string, seated: number[], roomType: string, seen: string[]]>([
  ['a man whose seat is taken', [HOST, WOMAN, MAN], 'LIVE', ['follow', `gift ${WOMAN}`]],
  ['a room without a woman', [HOST], 'LIVE', ['follow', 'mic', `gift ${HOST}`]],
  ['a room of another kind', [HOST, WOMAN], 'SEVENROOM', []],
])('%s', async (_who, seated, roomType, expected) => {
  await enter(seated, 'r1', roomType);
  await watch(70);
  expect(seen).toEqual(expected);
});

test('on the mic times begin anew, and nobody is invited to it', async () => {
  const room = await enter();
  await wait(15);
  await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  await wait(19);
  expect(seen).toEqual([]);
  await watch(60);
  expect(seen).toEqual(['follow', `gift ${WOMAN}`]);
});

test('nobody is invited to the mic who is on his way there', async () => {
  const room = await enter();
  void room.mic.whileComing(() => new Promise(() => {}));
  await watch(70);
  expect(seen).toEqual(['follow', `gift ${WOMAN}`]);
});

test('who has never paid is asked to follow once in each room, others five times a day', async () => {
  const visits = async (count: number) => {
    seen = [];
    for (let i = 0; i < count; i++) {
      await enter([HOST], `r${i % 2}`);
      await watch(21);
      await RoomAgent.leaveAllRoom();
    }
    return seen.length;
  };
  expect(await visits(4)).toBe(2);
  isPaid = true;
  expect(await visits(7)).toBe(5);
  vi.setSystemTime(new Date('2026-03-02T12:00'));
  expect(await visits(1)).toBe(1);
});

test('whoever has left is left alone', async () => {
  await enter();
  await wait(50);
  seen = [];
  await RoomAgent.leaveAllRoom();
  close();
  await watch(400);
  expect(seen).toEqual([]);
});

test.each([
  [71, []],
  [72, [`gift ${WOMAN}`]],
])('a man with %d diamonds on the mic at 20 a minute is asked for a gift at 52: %j', async (diamonds, gifts) => {
  payAdapter.balance = new Balance([{ kind: 'diamond', num: diamonds }]);
  onTestFinished(() => payAdapter.clear());
  const config = { guideGifts: [new GiftModel({ price: 52 })] };
  vi.mocked(guideAction.queryLiveRoomGuideConfig).mockResolvedValue(new LiveRoomGuideConfigData(config));
  const room = await enter([HOST, WOMAN], 'r1', 'PRIVATE');
  await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  await watch(40);
  expect(seen).toEqual(gifts);
});

test('a guide closes when the seat, or the woman, that it speaks of is gone', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  const room = await enter();
  await watch(39);
  vi.mocked(dialogs.showLinkInviteDialog).mockImplementation(() => showSheet(null));
  vi.mocked(dialogs.showFavorableReminderDialog).mockImplementation(() => showSheet<boolean>(null));
  await wait(3);
  expect(nav.stack).toHaveLength(2);
  const man = new LiveRoomOnLiveUser('{"pos": 2}', new UserInfo({ id: MAN }), room.roomInfo, 'his');
  await room.stage.handleUserJoinLive(man);
  expect(nav.stack).toHaveLength(1);
  await wait(20);
  expect(nav.stack).toHaveLength(2);
  await room.stage.handleUserOffLive(room.checkUserOnLive(WOMAN));
  expect(nav.stack).toHaveLength(1);
});

test('a guide in sight makes way for the host who invites, not for his app', async () => {
  openApp({ '/index': { view: () => null } }, '/index');
  vi.mocked(dialogs.showFollowBottomDialog).mockImplementation(() => showSheet(null));
  const room = await enter();
  room.invitations.isInviteJoinLiveDialogShowing = true; // its dialog is none of this
  const invite = (auto_invite: number) => {
    const host = new UserInfo({ id: HOST });
    const extra = JSON.stringify({ auto_invite });
    return react(room, new RoomMessageCtrl({} as ImMessage, host, Kind.inviteJoinLive, String(me), extra));
  };
  await wait(21);
  await invite(1);
  expect(nav.stack).toHaveLength(2);
  await invite(0);
  expect(nav.stack).toHaveLength(1);
});
