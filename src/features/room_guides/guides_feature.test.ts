import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { guideAction } from '#/api/guide_action';
import { nav, openApp, showSheet } from '#/base/navigation';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { react } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, promptAtOnce, stream, testPhone, testServices } from '#/features/room/test_room';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { JoinRoomConfigModel, LiveRoomConfigModel } from '#/model/live_room_config';
import { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import * as dialogs from './guide_dialogs';

const [HOST, WOMAN, MAN] = [1, 8, 9];
/** Another user in each test: some prompts are counted for good. */
let me = 100;
let seen: string[];
let isPaid: boolean;
/** Closes the latest guide. */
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
/** Closes each guide within a second. */
async function watch(seconds: number) {
  for (let i = 0; i < seconds; i++) {
    await wait(1);
    close?.();
  }
}

test('each guide comes after its delay; a gift reminder closed without a gift comes again, up to its limit', async () => {
  await enter();
  await wait(19);
  expect(seen).toEqual([]);
  await watch(42);
  expect(seen).toEqual(['follow', 'mic', `gift ${WOMAN}`]);
  await watch(1000);
  expect(seen.slice(3)).toEqual([`gift ${WOMAN}`, `gift ${WOMAN}`]);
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

test('on the mic the delays begin anew, and no invitation to it comes', async () => {
  const room = await enter();
  await wait(15);
  await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  await wait(19);
  expect(seen).toEqual([]);
  await watch(60);
  expect(seen).toEqual(['follow', `gift ${WOMAN}`]);
});

test.each<[when: string, then: (room: RoomController) => unknown]>([
  ['the host invites the viewer', (room) => react(room, invitation())],
  ['the viewer is on it', (room) => room.publishing.startSelfPublish('mine', 2, 'guest', true)],
])('the guide to the mic closes when %s', async (_when, then) => {
  openApp({ '/index': { view: () => null } }, '/index');
  const room = await enter();
  room.invitations.isInviteJoinLiveDialogShowing = true; // that dialog isn't counted here
  await watch(39);
  vi.mocked(dialogs.showLinkInviteDialog).mockImplementation(() => showSheet(null));
  await wait(3);
  expect(nav.stack).toHaveLength(2);
  await then(room);
  expect(nav.stack).toHaveLength(1);
});

const invitation = () =>
  new RoomMessageCtrl({} as ImMessage, new UserInfo({ id: HOST }), Kind.inviteJoinLive, String(me), '{}');

test('viewers who have never paid are asked to follow once a day in each room, others five times a day', async () => {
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

test('nothing comes after leaving the room', async () => {
  await enter();
  await wait(50);
  seen = [];
  await RoomAgent.leaveAllRoom();
  close();
  await watch(400);
  expect(seen).toEqual([]);
});
