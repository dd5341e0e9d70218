/*
 * Checks when the user's camera and microphone go on, and when he must be asked before. The
 * server's answers are stubbed, `testPhone` notes the devices in `inUse`, and a spied
 * `showConfirmDialog` counts the questions and answers them. Many tests compare a pair: the
 * questions asked so far, which add up within a test, and whether a device is on. Timers are faked
 * throughout, so hours pass at once, but whatever waits for a timer moves on only when a test
 * advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { wakeUp } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import * as questions from '#/components/dialog/confirm_dialog';
import { VoiceMsgPlayerManager } from '#/features/chat/voice/voice_msg_player_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';
import { texts } from '#/platform/storage/key_value.node';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, testPhone, testServices } from '../test_room';

const [OWNER, ME] = [1, 7];

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.female, session: 's' });
  testServices();
  vi.spyOn(chatRoomAction, 'doGetChatRoomInfo').mockImplementation(async () => new ApiResponse(0, '', { slots: {} }));
  vi.spyOn(chatRoomAction, 'doGetChatRoomConfig').mockResolvedValue(new ApiResponse(0, '', {}));
  const auction = { record_id: '0', role: { owner: { id: OWNER } } };
  vi.spyOn(auctionAction, 'doGetAuctionInfo').mockImplementation(async () => new ApiResponse(0, '', auction));
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id }));
  vi.spyOn(roomAction, 'doBehavior').mockResolvedValue(new ApiResponse(0));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

/** What the server tells of who sits where. */
const slot = ({ chatRoom }: RoomController, user: object | null) =>
  chatRoom?.handleUpdateChatRoomInfo({ type: 1, data: { slots: { 1: user, 2: null } } });
/**
 * Makes a function with the same shape as `slot`, so that one test can fill either kind of seat.
 * `role` is the key under which the user is sent, and null empties the seat.
 */
const part = (type: number, role: string) => (room: RoomController, user: object | null) =>
  room.auction?.handleUpdateAuction({ type, data: { record_id: '0', role: { [role]: user } } });

test.each([
  ['ROOMCHAT', 'a slot', slot],
  ['ROOMPLAY', 'the seat of the host', part(5, 'host')],
  ['ROOMPLAY', 'a seat of honour', part(6, 'v1')],
])('in a %s others give %s, but nobody is heard before he wants to', async (roomType, _, seat) => {
  const phone = testPhone();
  const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  const room = await enteredRoom({ roomType, owner: OWNER, linkMoney: 20 });
  // Starts without a yes, so the first seat that others give him has to raise the question.
  room.publishing.isWilling = false;
  const pass = () => vi.advanceTimersByTimeAsync(3000);
  // Empties the seat before it is filled, which makes each call a new turn on the mic. The count
  // it returns goes on from the calls before.
  const seated = async () => {
    await seat(room, null);
    await pass();
    await seat(room, { id: ME });
    await pass();
    return [ask.mock.calls.length, phone.inUse.has('microphone')];
  };
  await pass();
  expect(await seated()).toEqual([1, false]);
  // The price in the question is the room's `linkMoney`, 20 here.
  expect(ask.mock.lastCall?.[0].content).toBe('上麦需要20钻石，上麦后房间里的人都能听到你');
  await room.applying.addJoinLiveList();
  expect(await seated()).toEqual([1, true]); // by the user's own application, without a question
  expect(await seated()).toEqual([2, false]); // a new turn needs a new yes
  // So far a no has kept the microphone off. With a yes the same steps ask a third time and then
  // switch it on.
  ask.mockResolvedValue(true);
  expect(await seated()).toEqual([3, true]);
});

test('a wish for the mic that has come to nothing is no yes to a seat that others give him later', async () => {
  const phone = testPhone();
  const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  // Replaces the success set up for all tests: the server now refuses the seat, so the user's own
  // wish fails.
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(5, '麦位已满'));
  const room = await enteredRoom({ roomType: 'ROOMCHAT', owner: OWNER });
  room.publishing.isWilling = false;
  await slot(room, null);
  expect(await room.chatRoom?.slots.handleAcceptUserJoinLive(new UserInfo({ id: ME }))).toBe(false);
  // An hour later others give him the seat. Had the failed wish been kept as a yes, he would be
  // heard with no question; one question and a closed microphone show that it wasn't.
  await vi.advanceTimersByTimeAsync(3_600_000);
  await slot(room, { id: ME });
  await vi.advanceTimersByTimeAsync(3000);
  expect([ask.mock.calls.length, phone.inUse.has('microphone')]).toEqual([1, false]);
});

/** The app was in the background of a sleeping phone. */
function sleep(seconds: number) {
  // The order matters: the app pauses, the clock jumps, and only then does the app wake. Setting
  // the system time fires no timers, just as none run in a sleeping phone, so the code has to
  // notice the gap by the clock.
  emiter.emit('app_lifecycle_paused');
  vi.setSystemTime(Date.now() + seconds * 1000);
  wakeUp();
  emiter.emit('app_lifecycle_resumed');
}

// Five minutes after his application he is let in without a question. After eight hours (28,800 s)
// he is asked, and since the answer is no, the camera stays off.
test.each([
  [300, 0, true],
  [28_800, 1, false],
])('let in after %i seconds away, he is asked %i times before he is seen and pays', async (seconds, times, isSeen) => {
  const phone = testPhone();
  testServices();
  const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  const room = await enteredRoom({ owner: OWNER });
  await room.applying.requestJoinLive();
  sleep(seconds);
  // Not awaited, because the answer may wait for timers that only the next line moves.
  void room.mic.handleAudienceReceivedJoinLiveResponse(new UserInfo({ id: OWNER }), 0);
  await vi.advanceTimersByTimeAsync(3000);
  expect([ask.mock.calls.length, phone.inUse.has('camera')]).toEqual([times, isSeen]);
  // The joining is confirmed to the server once if he is seen, and not at all if he declines, so a
  // no costs him nothing.
  expect(roomAction.doConfirmJoinLive).toHaveBeenCalledTimes(isSeen ? 1 : 0);
});

// What counts is sleep, not just absence: eight hours asleep bring the question, while an hour in
// a pocket, where the app keeps running, brings none. Twenty seconds of sleep are too short to
// ask.
test.each([
  ['LIVE', OWNER, 'slept', 20, 0, true],
  ['LIVE', OWNER, 'slept', 28_800, 1, false],
  ['ROOMCHAT', ME, 'slept', 28_800, 1, false],
  ['ROOMCHAT', OWNER, 'been in a pocket', 3600, 0, true],
])(
  'on the mic of a %s of user %i, a phone has %s for %i s: its user is asked %i times before he is heard again',
  async (roomType, owner, what, seconds, times, isHeard) => {
    const phone = testPhone();
    const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
    const room = await enteredRoom({ roomType, owner, hostStreamId: 'his' }, [], owner === ME ? 'host' : 'audience');
    await vi.advanceTimersByTimeAsync(3000);
    // Where a room has slots, the seat comes with the server's news of them; in the others the
    // user goes to the mic directly.
    if (room.chatRoom) await slot(room, { id: ME });
    else await room.mic.handleAudienceJoinLiveToGuest();
    await vi.advanceTimersByTimeAsync(120_000);
    expect(phone.inUse.has('microphone')).toBe(true);
    if (what === 'slept') sleep(seconds);
    else {
      // Unlike `sleep`, this advances the timers too, so the app goes on working in the background
      // all the while.
      Dadavav.instance.appLifecycleState = 'paused';
      emiter.emit('app_lifecycle_paused');
      await vi.advanceTimersByTimeAsync(seconds * 1000);
    }
    // Without this the microphone would still count as in use from before, and the last check
    // couldn't show whether it was started again.
    phone.inUse.clear(); // the room is lost
    room.streamAgent.onZegoLiveRoomDisconnect(1);
    await vi.advanceTimersByTimeAsync(3000);
    expect([ask.mock.calls.length, phone.inUse.has('microphone')]).toEqual([times, isHeard]);
    expect(room.mic.lostSeat).toBeUndefined(); // otherwise the seat could never be taken again
    Dadavav.instance.appLifecycleState = 'resumed';
  },
);

test('whoever has left the mic of his own voice room is heard there again only when he wants to', async () => {
  const phone = testPhone();
  const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(0));
  const room = await enteredRoom({ roomType: 'ROOMCHAT', owner: ME, hostStreamId: 'his' }, [], 'host');
  await vi.advanceTimersByTimeAsync(3000);
  const seated = async (user: object | null) => {
    await slot(room, user);
    await vi.advanceTimersByTimeAsync(3000);
    return [ask.mock.calls.length, phone.inUse.has('microphone')];
  };
  expect(await seated({ id: ME })).toEqual([0, true]); // the user has just come in
  // He gives up the slot himself, which ends the yes that came with entering. The next seat
  // therefore brings a question, and the no to it keeps him silent.
  room.chatRoom?.slots.freeOwnSlot();
  expect(await seated(null)).toEqual([0, false]);
  expect(await seated({ id: ME })).toEqual([1, false]);
});

test.each(['LIVE', 'ROOM_COMPANY'])('no voice message that somebody hears goes on into a %s', async (roomType) => {
  testPhone();
  const room = await enteredRoom({ roomType, owner: OWNER });
  const onOver = vi.fn();
  // The address of the sound file never arrives, so the message is still loading when the
  // publishing starts. It must be stopped even then, and `onOver` called just once.
  vi.spyOn(files, 'address').mockReturnValue(new Promise(() => {}));
  void VoiceMsgPlayerManager.startPlay(1, 'voice', { onOver });
  // Gives the yes beforehand, so that no question holds up the start.
  room.publishing.agree();
  expect(await room.publishing.startSelfPublish('mine', 1, 'guest', true)).toBe(true);
  expect(onOver).toHaveBeenCalledExactlyOnceWith('stopped');
});

test.each([true, false])('let in while another page lies over the room (%s), he reads it there', async (isCovered) => {
  testPhone();
  const { toast } = testServices();
  const room = await enteredRoom({ owner: OWNER });
  const page = { view: () => null };
  openApp({ '/live_room': page, '/personal/wallet': page }, '/live_room');
  if (isCovered) void nav.push('/personal/wallet');
  // Empties the shared list in place, so that what entering the room has shown isn't counted.
  toast.length = 0;
  room.publishing.agree();
  await room.publishing.startSelfPublish('mine', 1, 'guest', true);
  expect(toast).toEqual(isCovered ? ['你已上麦'] : []);
});

test.each([
  ['his app has died', true, ['stream']],
  ['he has left', false, ['stream', 'camera', 'microphone']],
])('comes back to the mic where he had closed his devices, after %s', async (_, hasDied, open) => {
  const phone = testPhone();
  const games = { roomType: 'SEVENFRIEND' };
  const publish = (entered: RoomController) => entered.publishing.startSelfPublish('mine', 2, 'guest', true);
  const room = await enteredRoom(games);
  await publish(room);
  await room.publishing.enableCameraStatus(false);
  await room.streamAgent.publishing.mutePublish(true);
  // Copied before the rooms are left, because leaving in good order forgets which devices were
  // closed. Put back, the entries stand for an app that died: just the stream comes back. Without
  // them camera and microphone open as well.
  const kept = [...texts];
  await RoomAgent.leaveAllRoom();
  if (hasDied) for (const [key, value] of kept) texts.set(key, value);
  await publish(await enteredRoom(games));
  // Filtering a fixed list gives a fixed order, so the comparison doesn't depend on which device
  // was started first.
  expect(['stream', 'camera', 'microphone'].filter((device) => phone.inUse.has(device))).toEqual(open);
});
