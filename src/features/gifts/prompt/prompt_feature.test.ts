import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, promptAtOnce, stream, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { JoinRoomConfigModel, LiveRoomConfigGiftModel, LiveRoomConfigModel } from '#/model/live_room_config';
import { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import type { RoomType } from '#/model/room_kind';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { PrefX } from '#/utils/pref_x';
import * as tip from './send_gift_tip';

const [ME, HOST, WOMAN] = [7, 1, 8];
let shown: number;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-01T12:00') });
  testPhone();
  testServices();
  shown = 0;
  promptAtOnce();
  vi.spyOn(tip, 'showGiftTip').mockImplementation(() => void shown++);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
  PrefX.remove(`${ME}_introduce_send_gift2026年03月01日`);
});

const after = (delayDuration: number, count = 2) =>
  new LiveRoomConfigModel({
    delayDuration,
    count,
    giftList: [new LiveRoomConfigGiftModel(), new LiveRoomConfigGiftModel()],
  });

async function enter(
  gender = Gender.male,
  role: RoomUserRole = 'audience',
  seated = [HOST, WOMAN],
  roomType: RoomType = 'LIVE',
) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender, session: 's' });
  const about = {
    owner: HOST,
    roomType,
    joinRoomConfig: new JoinRoomConfigModel({ roomUserConfig: after(60), linkUserConfig: after(90) }),
  };
  const room = await enteredRoom(
    about,
    seated.map((id, seat) => stream(id, seat)),
    role,
  );
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  return { room, wait: (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000) };
}

test.each<[who: string, gender: Gender, role: RoomUserRole, seated: number[], shown: number, roomType?: RoomType]>([
  ['a man who watches', Gender.male, 'audience', [HOST, WOMAN], 1],
  ['a man without a woman on the mic', Gender.male, 'audience', [HOST], 0],
  ['a man who pays by the minute', Gender.male, 'audience', [HOST, WOMAN], 0, 'PRIVATE'],
  ['a host', Gender.male, 'host', [HOST, WOMAN], 0],
  ['a woman', Gender.female, 'audience', [HOST, WOMAN], 0],
])('%s is offered a gift or not', async (_who, gender, role, seated, times, roomType) => {
  const { wait } = await enter(gender, role, seated, roomType);
  await wait(59);
  expect(shown).toBe(0);
  await wait(1);
  expect(shown).toBe(times);
});

test('it comes twice a day, and never to one who has left', async () => {
  for (let visit = 0; visit < 3; visit++) {
    const { wait } = await enter();
    await wait(60);
    await RoomAgent.leaveAllRoom();
  }
  expect(shown).toBe(2);
  vi.setSystemTime(new Date('2026-03-02T12:00'));
  const { wait } = await enter();
  await wait(59);
  await RoomAgent.leaveAllRoom();
  await wait(60);
  expect(shown).toBe(2);
});

test('the time begins anew on the mic, and ends with it', async () => {
  const { room, wait } = await enter();
  await wait(30);
  await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  await wait(89);
  expect(shown).toBe(0);
  await wait(1);
  expect(shown).toBe(1);
  await room.mic.handleGuestOffLive();
  room.publishing.isWilling = true;
  await room.publishing.startSelfPublish('mine', 2, 'guest', true);
  await room.mic.handleGuestOffLive();
  await wait(100);
  expect(shown).toBe(1);
});

test('it rests where guides are on', async () => {
  const { room, wait } = await enter();
  await wait(1);
  room.guides.config = new LiveRoomGuideConfigData();
  await wait(89);
  expect(shown).toBe(0);
});
