/*
 * Checks a room's song requests against mocked server calls. `beforeEach` sets up the answers:
 * songs are on, three of them wait, and the price is 100. `begin` enters a room with two
 * publishers and lets the first requests finish. The tests then replace an answer or push a room
 * message through `say`, which exists only once the code under test has subscribed, and look at
 * the queue, the switch, the toasts or the calls made.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { liveRoomRequestMusicAction as api, SongChange } from '#/api/live_room_request_music_action';
import * as conn from '#/control/sdk/conn_sdk';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, stream, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import type { RoomUserRole } from '#/model/room_user';
import { LiveRoomMusicianSingModel, RequestMusicPersonSingState as SingState } from '#/model/song_request';
import { UserInfo } from '#/model/user';

/**
 * Differs from the publishers 5 and 6 and from 9, who sends messages as somebody else.
 */
const ME = 7;
let toast: string[];
let say: (ctrl: number, extra: object) => void;
/**
 * The id doubles as the song's name, so a queue can be compared as a short string such as 一二三.
 */
const song = (recordId: string, singUid = 5) => new LiveRoomMusicianSingModel({ recordId, singUid, song: recordId });
const queue = (...waiting: string[]) => ({ items: waiting.map((id) => song(id)), total: waiting.length });

beforeEach(() => {
  vi.useFakeTimers();
  ({ toast } = testServices());
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, session: 's' });
  vi.spyOn(conn, 'subscribeZTMessage').mockImplementation((_scene, listener) => {
    // Room messages are JSON within JSON: `extra` is turned into a string of its own before the
    // whole body is. A new subscription replaces `say`, so it reaches the latest listener.
    say = (ctrl, extra) => listener(JSON.stringify({ body: { ctrl, extra: JSON.stringify(extra) } }));
    return () => {};
  });
  vi.spyOn(api, 'queryRoomPluginStatus').mockResolvedValue('song');
  vi.spyOn(api, 'getRecordMusicList').mockResolvedValue(queue('一', '二', '三'));
  vi.spyOn(api, 'getSingerStatusInLiveRoom').mockResolvedValue([]);
  vi.spyOn(api, 'getStatisticsData').mockResolvedValue(undefined);
  vi.spyOn(api, 'insertQueueSetting').mockResolvedValue(new ApiResponse(0, '', { cur_price: 100 } as never));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

async function begin(about: Partial<RoomInfo> = {}, role?: RoomUserRole) {
  const room = await enteredRoom({ roomType: 'SEVENFRIEND', ...about }, [stream(5, 2), stream(6, 3)], role);
  // Gives the users on stage the ids 5 and 6 by their index, to match the two streams above.
  for (const [i, user] of room.getInitOnLiveUsers().entries())
    room.onLiveUsersController.handleUserJoinLive(Object.assign(user, { publisher: new UserInfo({ id: 5 + i }) }));
  // The async variant also lets promises settle between timers, which the mocked answers need to
  // arrive.
  await vi.advanceTimersByTimeAsync(1100);
  if (!room.songRequests) throw new Error('no songs');
  const { songRequests: songs } = room;
  // A function and not a value, so that each expectation reads the rows as they are then.
  const waiting = () => songs.records.rows.map(({ recordId }) => recordId).join('');
  return { room, songs, waiting };
}

test('a refused change of what a song lacks is told', async () => {
  const { songs } = await begin();
  // The refusal has a code but no message, so the toast's text has to come from the app.
  vi.spyOn(api, 'setStartAndCompleteMusicState').mockResolvedValue(new ApiResponse(5));
  expect(await songs.setStartAndCompleteMusicState(SongChange.setScore, '一', 3)).toBe(false);
  expect(toast).toEqual(['插队进度修改失败']);
});

test('a song that begins waits no longer, and an ended one is gone', async () => {
  const { songs, waiting } = await begin();
  say(106, { type: 1, song_info: song('二').toJson() });
  // 二 has left the queue although it wasn't the first, and the others keep their order. Once it
  // ends it doesn't come back, and -1 stands for nobody singing.
  expect([waiting(), songs.singingSelectPosition, songs.records.singing?.song]).toEqual(['一三', 2, '二']);
  say(106, { type: 2 });
  expect([waiting(), songs.singingSelectPosition, songs.records.singing]).toEqual(['一三', -1, undefined]);
});

// The last column is the switch after the message. It goes off only in the first case; the user's
// own id or another `live_id` leaves it on.
test.each([
  ['somebody else turns them off', { live_id: 'l1', send_id: 9, status: 2 }, false],
  ['the user himself: the server’s answer has told him', { live_id: 'l1', send_id: ME, status: 2 }, true],
  ['in another broadcast', { live_id: 'l0', send_id: 9, status: 2 }, true],
])('%s', async (_case, told, expected) => {
  const { songs } = await begin();
  say(105, told);
  expect(songs.liveMusicRequestSwitch).toBe(expected);
});

test('a user who comes in learns that songs can be asked for, although the first answer gets lost', async () => {
  // Only the first query gets no answer; later ones fall back to 'song' from `beforeEach`.
  vi.mocked(api.queryRoomPluginStatus).mockResolvedValueOnce(undefined);
  const { songs } = await begin();
  // Undefined means not known yet, as opposed to false for turned off. A repeated query within the
  // next 4000 ms has to settle it.
  expect(songs.liveMusicRequestSwitch).toBeUndefined();
  await vi.advanceTimersByTimeAsync(4000);
  expect([songs.liveMusicRequestSwitch, songs.insertQueueInfo?.curPrice]).toEqual([true, 100]);
});

test('a failed look at the queue or the prices takes nothing away', async () => {
  const { songs, waiting } = await begin();
  vi.mocked(api.getRecordMusicList).mockResolvedValue(new ApiResponse(-1));
  vi.mocked(api.insertQueueSetting).mockResolvedValue(new ApiResponse(-1));
  await songs.records.refresh();
  // The failed query itself gives undefined, yet the price of 100 known from before stays.
  expect(await songs.queryOrChangeInsertQueueInfo('query')).toBeUndefined();
  expect([waiting(), songs.insertQueueInfo?.curPrice]).toEqual(['一二三', 100]);
});

test('tells what singers do, and for whom the most was paid', async () => {
  const { songs } = await begin();
  const users = [
    { uid: 5, status: 3, schedule: 40 },
    { uid: 6, status: 9, schedule: 40 },
  ];
  say(110, { users });
  // 5 has a known status, 6 has the status 9, which maps to none, and 8 isn't in the message at
  // all.
  const states = [5, 6, 8].map((uid) => songs.getPersonSingStateWithUid(uid));
  expect(states).toEqual([
    SingState.PersonRequestMusicSingWaiting,
    SingState.PersonRequestMusicSingNone,
    SingState.PersonRequestMusicSingNone,
  ]);
  // Both have a `schedule` of 40, so this also fixes the tie: the later one in the list wins.
  expect(songs.currentInsertProgressMaxUser?.uid).toBe(6);
});

test('a song that begins without its name leaves the one that is known', async () => {
  const { songs } = await begin();
  say(106, { type: 1, song_info: song('一').toJson() });
  // The second message has an empty `song_info`, which must not wipe out 一.
  say(106, { type: 1, song_info: {} });
  expect(songs.records.singing?.song).toBe('一');
});

test('a further page of the queue leaves the song that is being sung', async () => {
  const { songs, waiting } = await begin();
  // `refresh` uses up this answer and `more` the next one. The second page has no `singing`, and
  // since it isn't the first page, `SongRecords.took` leaves 一 in place.
  vi.mocked(api.getRecordMusicList).mockResolvedValueOnce({ ...queue('二'), singing: song('一'), next: 2 });
  vi.mocked(api.getRecordMusicList).mockResolvedValueOnce(queue('三'));
  await songs.records.refresh();
  await songs.records.more();
  expect([waiting(), songs.records.singing?.song]).toEqual(['二三', '一']);
});

// The user owns the room in both cases; only the role differs, so owning it isn't enough to turn
// the songs off.
test.each([
  ['whoever closes his room ends its songs', 'host', 1],
  ['an owner who has only listened leaves them on', 'audience', 0],
] as const)('%s', async (_case, role, times) => {
  const turn = vi.spyOn(api, 'startOrCloseRoomPlugin').mockResolvedValue(true);
  const { room } = await begin({ owner: ME }, role);
  // Sends the notice directly, so the calls are counted before `afterEach` really leaves the room.
  room.tell('onLeaving');
  expect(turn).toHaveBeenCalledTimes(times);
});
