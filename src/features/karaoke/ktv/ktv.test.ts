/*
 * Tests the course of a song in a chat room: countdown, playing, the call for the next one,
 * volumes, applause, and what a lost connection does to the singer. `open` enters a room with
 * stubbed API and media calls, and `hear` feeds it a server message and moves the fake clock.
 * `played` collects volumes, played files, stops and calls for the next song in one list, so that
 * their order can be checked. `record` is the room's state as the server would answer it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { ktvAction } from '#/api/ktv_action';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType } from '#/control/message/ctrl_types';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { AudioUtil } from '#/utils/audio_util';

const [ME, OTHER] = [7, 8];
/**
 * Positions in the controller's table of message parts: the whole state, the slots, the next song
 * and a chosen song.
 */
const [ALL, SLOTS, NEXT, CHOSEN] = [0, 1, 4, 7];
const { media, publisher } = streamEngine;

let services: ReturnType<typeof testServices>;
let played: string[];
let record: Json;

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 1, session: 's' });
  testPhone();
  services = testServices();
  played = [];
  record = { slots: { 0: { id: OTHER }, 1: { id: ME } }, game_type: 'ktv' };
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(chatRoomAction, 'doGetChatRoomConfig').mockResolvedValue(new ApiResponse(0, '', {}));
  // Reads `record` at each call, so a test can change it before entering or before a reload.
  vi.spyOn(chatRoomAction, 'doGetChatRoomInfo').mockImplementation(async () => new ApiResponse(0, '', record));
  vi.spyOn(ktvAction, 'playNextSong').mockImplementation(async (_live, { id }) => {
    played.push(`next ${id}`);
    return new ApiResponse(0);
  });
  vi.spyOn(media, 'createRenderer').mockResolvedValue(5);
  vi.spyOn(media, 'destroyRenderer').mockResolvedValue(true);
  vi.spyOn(media, 'setMixed').mockReturnValue();
  vi.spyOn(media, 'setAudioTrack').mockReturnValue();
  vi.spyOn(media, 'setVolume').mockImplementation((volume) => void played.push(`music ${volume}`));
  vi.spyOn(publisher, 'setCaptureVolume').mockImplementation((volume) => void played.push(`voice ${volume}`));
  vi.spyOn(media, 'play').mockImplementation(async (url) => void played.push(url));
  vi.spyOn(media, 'stop').mockImplementation(async () => void played.push('stop'));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/**
 * In the server's own field names, since the message still goes through `ChatRoomModel.fromJson`.
 */
const song = (id: number, singer: number, more = {}) => ({
  next_song_info: { id, sing_uid: singer, resource_url: `${id}.mp4`, ...more },
});

async function open() {
  const room = await enteredRoom({ owner: OTHER, roomType: 'ROOMCHAT', hostStreamId: 'host' }, [], 'audience');
  await vi.advanceTimersByTimeAsync(10);
  const { chatRoom } = room;
  if (!chatRoom) throw new Error('no chat room');
  // The 10 ms are enough for pending promises but not for a second of the countdown; tests that
  // want the song to play pass more than 3000.
  const hear = async (type: number, data: Json, ms = 10) => {
    chatRoom.handleUpdateChatRoomInfo({ type, data });
    await vi.advanceTimersByTimeAsync(ms);
  };
  const { video } = chatRoom;
  // The state of playing, the seconds left of the countdown and the id of the current song, in
  // this order.
  const stage = () => [video.videoPlayState, video.readyCountDown, video.currentPlaySong?.id];
  return { room, chatRoom, video, hear, stage };
}

test('the singer counts down, plays his song and asks for the next', async () => {
  // Has to be in place before the room is entered, or the listeners registered on the way would
  // not be recorded.
  const on = vi.spyOn(streamEngine, 'on');
  const { room, hear, stage } = await open();
  expect(room.checkUserOnLive(ME)).toBeTruthy();
  await hear(NEXT, song(1, ME));
  expect([stage(), services.toast]).toEqual([['readyToPlay', 3, 1], ['轮到你唱歌啦～']]);
  await vi.advanceTimersByTimeAsync(3000);
  expect([stage(), played]).toEqual([
    ['playing', 0, 1],
    ['voice 100', 'music 60', '1.mp4'],
  ]);
  vi.mocked(ktvAction.playNextSong).mockResolvedValueOnce(new ApiResponse(-1)); // gets lost, and is said again
  // Stands in for the engine: calls whatever was registered for the end of the player.
  for (const [event, listener] of on.mock.calls) if (event === 'playerEnd') (listener as () => void)();
  await vi.advanceTimersByTimeAsync(3000);
  // Skips the two volumes and the file from the start. The lost call isn't in `played`, because
  // its one-time answer replaces the stub that logs, so `next 1` comes from the repeated call. The
  // singer gets no toast about it.
  expect([played.slice(3), services.toast]).toEqual([['stop', 'next 1'], ['轮到你唱歌啦～']]);
});

test('a singer whose connection is lost keeps his slot, and sings on with his song in sight', async () => {
  const { room, chatRoom, hear } = await open();
  // 3100 ms outlast the countdown, so the connection is lost in the middle of the song.
  await hear(NEXT, song(1, ME), 3100);
  const { login } = streamEngine.room;
  // Only the first login is refused; later ones get the usual answer.
  vi.mocked(login).mockResolvedValueOnce({ code: 1, streams: [] });
  void room.recovery.onLiveRoomDisconnect(1);
  await vi.advanceTimersByTimeAsync(5000);
  await hear(SLOTS, { slots: record.slots }); // messages are back before the streams
  await vi.advanceTimersByTimeAsync(10_000);
  expect(auctionAction.doUpdateRole).not.toHaveBeenCalled();
  // 5 is the renderer from `createRenderer`: the singer's own picture still shows the song.
  expect([chatRoom.slots.checkUserHasSlot(ME), room.getSelfLiveItemController()?.textureId]).toEqual([true, 5]);
  expect(played).not.toContain('stop');
});

// After 1500 ms one second has been counted, which leaves 2. Where the song ends, that 2 and the
// old song id stay; only the state returns to normal.
test.each([
  ['no song', NEXT, {}, ['normal', 2, 1]],
  ['a newer song', NEXT, song(2, OTHER), ['playing', 0, 2]],
  ['the end of singing', ALL, { game_type: 'chat' }, ['normal', 2, 1]],
])('%s ends the countdown', async (_what, type, data, expected) => {
  const { hear, stage } = await open();
  await hear(NEXT, song(1, ME), 1500);
  // Longer than the rest of the countdown: had it gone on, `1.mp4` would be in `played`.
  await hear(type, data, 5000);
  expect([stage(), played]).toEqual([expected, []]);
});

test('nobody sings without a slot', async () => {
  record = { slots: {}, game_type: 'ktv' };
  const { hear, stage } = await open();
  await hear(NEXT, song(1, ME), 4000);
  expect([stage(), services.toast]).toEqual([['normal', 0, undefined], []]);
});

test('whoever comes during a song sees it, and what he misses is caught up', async () => {
  // A song already in the state when the room is entered starts as playing, with no countdown.
  record = { ...record, ...song(1, OTHER, { wait_song_count: 2 }) };
  const { room, video, stage } = await open();
  expect([stage(), video.readyToSingCount, video.getBottomControlType]).toEqual([['playing', 0, 1], 2, 'normal']);
  const reload = async (next: Json) => {
    // The null removes the song of the reload before, so `reload({})` means that nobody sings any
    // more.
    record = { ...record, next_song_info: null, ...next };
    room.tell('onMessagesMissed');
    await vi.advanceTimersByTimeAsync(10);
    return stage();
  };
  expect(await reload(song(2, OTHER))).toEqual(['playing', 0, 2]);
  expect(await reload({})).toEqual(['normal', 0, 2]);
});

// The voice goes to the engine at twice the shown percentage: 0.333 gives 66, and the default of
// 50 gives 100. The accompaniment goes as it is, 0.1 as 10. Each setter sends both volumes again.
// When the mode ends, the music stops before both go to 100, and the shown values return to 50 and
// 60.
test('volumes are set back when the singing ends', async () => {
  const { chatRoom, hear } = await open();
  await hear(NEXT, song(1, ME), 3100);
  played = [];
  chatRoom.voice.setSingSongVoice(0.333);
  chatRoom.voice.setAccompanimentVoice(0.1);
  await hear(ALL, { game_type: 'chat' });
  expect(played).toEqual(['voice 66', 'music 60', 'voice 66', 'music 10', 'stop', 'voice 100', 'music 100']);
  expect([chatRoom.voice.singSongShowVoice, chatRoom.voice.accompanimentShowVoice]).toEqual([50, 60]);
});

test('who has sung without his voice is heard after his song, and not in his next one', async () => {
  const { chatRoom, hear } = await open();
  await hear(NEXT, song(1, ME), 3100);
  chatRoom.voice.setSingSongVoice(0);
  // Empties the log while reading it, so each call returns only what came since the last.
  const volumes = () => played.splice(0).filter((each) => each.startsWith('voice'));
  volumes();
  await hear(NEXT, song(2, OTHER), 3100);
  expect(volumes()).toEqual(['voice 100']);
  // Unlike the end of KTV mode, a change of song keeps the singer's choice, so the 0 is back for
  // his next song.
  await hear(NEXT, song(3, ME), 3100);
  expect(volumes()).toEqual(['voice 0']);
});

test('the room hears of one applause in 31 seconds', async () => {
  vi.spyOn(AudioUtil, 'playApplaud').mockReturnValue();
  const { room, hear, video } = await open();
  const sent = vi.spyOn(room.messageAgent, 'sendChatRoomCtrlMessage').mockResolvedValue(null);
  await hear(NEXT, song(1, OTHER));
  // The clicks come at 0, 30.9 and 31 seconds. The second is too early, and the third is sent
  // because exactly 31 seconds have passed since the first. The last step moves the clock with no
  // click after it.
  for (const seconds of [30.9, 0.1, 5]) {
    video.clickApplause();
    vi.setSystemTime(Date.now() + seconds * 1000);
  }
  expect(sent.mock.calls.filter(([kind]) => kind === RoomMessageCtrlType.soundEmoji)).toHaveLength(2);
});

// Somebody else's choice must not start anything: no state, no countdown and no current song, just
// the new count of 3.
test('a chosen song changes only how many wait', async () => {
  const { hear, stage, video } = await open();
  await hear(CHOSEN, song(1, OTHER, { wait_song_count: 3 }));
  expect([stage(), video.readyToSingCount]).toEqual([['normal', 0, undefined], 3]);
});
