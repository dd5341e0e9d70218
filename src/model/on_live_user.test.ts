/*
 * Follows the extra text of a stream from the publisher who writes it to the user who parses it,
 * and checks the seat, defaults and order that result. The server clock stands still at NOW, so a
 * missing start time can be compared exactly. The last test covers the rank of givers, which is
 * filled first and sorted afterwards.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { Dadavav } from './dadavav';
import { Gender } from './gender';
import { LiveRoomOnLiveUser } from './on_live_user';
import { OnLiveUserLiveRank } from './on_live_user_rank';
import { RoomInfo } from './room';
import { UserInfo } from './user';
import { GiftRankUser } from './user_base';

const NOW = 1_700_000_000_000;
// Without void the hook would return the mock, and Vitest calls a function returned from
// beforeEach as its cleanup.
beforeEach(() => void vi.spyOn(Dadavav.instance, 'getServerTimestampInMilliseconds').mockReturnValue(NOW));

/**
 * Id 1 matches the owner of each room below, which gives this user seat 0. For the guests, the
 * gender's number is also the seat: 1 for the woman, 2 for the man.
 */
const host = new UserInfo({ id: 1, gender: Gender.female });
const woman = new UserInfo({ id: 2, gender: Gender.female });
const man = new UserInfo({ id: 3, gender: Gender.male });
const room = (roomType: string) => new RoomInfo({ roomType, owner: 1 });

const ofPeer = (extra: string | Json | undefined, user = man, roomType = 'LIVE') =>
  new LiveRoomOnLiveUser(typeof extra === 'object' ? JSON.stringify(extra) : extra, user, room(roomType), 's');

test('What a publisher writes is what the others read', () => {
  const own = LiveRoomOnLiveUser.fromValues({
    publisher: woman,
    streamId: 's',
    roomInfo: room('LIVE'),
    publishStartTime: NOW - 5,
    useFreeTicket: true,
    freeTicketEndTime: 9,
    actionToken: 't',
    isPush: 1,
  });
  own.muted = true;
  const text = own.getStreamExtraJson();
  // The text is compared as a string, so the order of the keys counts as well.
  expect(text).toBe(
    `{"pos":1,"mute":1,"camera_status":0,"publish_start_at":${NOW - 5},"use_free_ticket":true,"repub":0,` +
      `"cv":"${Dadavav.instance.cv}","feature_flag":7,"free_ticket_end_time":9,"is_newbie":false,` +
      '"action_token":"t","is_push":1}',
  );
  // No seat was given: writing the text also stored seat 1 in the publisher's own record. Without
  // that the comparison below would fail.
  expect(own.pos).toBe(1);
  expect(ofPeer(text, woman)).toEqual(own);
});

// A pos of -1 means no seat yet. Rooms that seat a pair give the man 2; ROOMCHAT finds no seat for
// him, so -1 stays and is written as 0.
test.each([
  ['LIVE', 7, 2],
  ['PRIVATEVOICE', 1, 2],
  ['ROOMCHAT', 0, 0],
])('In a room of the kind %s the app can do %i, and a man who has no seat yet writes %i', (kind, flag, pos) => {
  const own = LiveRoomOnLiveUser.fromValues({ publisher: man, streamId: 's', roomInfo: room(kind), pos: -1 });
  expect(JSON.parse(own.getStreamExtraJson())).toMatchObject({ feature_flag: flag, pos, publish_start_at: NOW });
});

// Only -1 or an unreadable pos leads to the seat by role. Thus '4' falls back to the man's seat 2,
// the number 4 is taken as it is, and -5 is raised to 0.
test.each<[string | Json, UserInfo, string, number]>([
  ['', man, 'LIVE', 2],
  ['no json', woman, 'PRIVATE', 1],
  [{}, host, 'LIVE', 0],
  [{}, woman, 'VOICE', 0],
  [{ pos: -5 }, man, 'LIVE', 0],
  [{ pos: 4 }, man, 'SEVENROOM', 4],
  [{ pos: '4' }, man, 'LIVE', 2],
])('The extra text %j seats its publisher', (extra, user, kind, pos) => {
  expect(ofPeer(extra, user, kind)).toMatchObject({ pos, publishStartTime: NOW, cv: '' });
});

test('A value of a wrong type costs only itself, and an empty text keeps the push mark', () => {
  const user = ofPeer({ mute: 1, camera_status: '1', use_free_ticket: 1, repub: 2, cv: 'A', is_push: 1 });
  expect(user).toMatchObject({ muted: true, cameraStatus: 0, useFreeTicket: false, republish: false, cv: 'A' });
  // An empty text resets the other values to their defaults, but is_push is read only from a text
  // that isn't empty.
  user.parseStreamExtra('', room('LIVE'));
  expect(user).toMatchObject({ muted: false, cv: '', isPush: 1 });
  expect(ofPeer(undefined)).toMatchObject({ pos: undefined, publishStartTime: undefined, cv: undefined });
});

test('Users on the mic stand by seat, then by when they came', () => {
  const users = [{ pos: 2 }, { pos: 1 }, { pos: 1, publish_start_at: 5 }, {}].map((extra) => ofPeer(extra, host));
  users.sort((a, b) => a.compareTo(b));
  expect(users.map(({ pos, publishStartTime }) => [pos, publishStartTime])).toEqual([
    [0, NOW],
    [1, 5],
    [1, NOW],
    [2, NOW],
  ]);
});

test('A rank holds everybody once, the most generous first', () => {
  const rank = new OnLiveUserLiveRank(room('LIVE'), 2);
  const gave: [uid: number, diamond: number][] = [
    [7, 10],
    [3, 5],
    [9, 20],
    [3, 10],
  ];
  // The later record of user 3 replaces the 5 with 10 instead of adding to it. That ties with user
  // 7, and the lower uid goes first.
  for (const [uid, diamond] of gave) rank.addUser(new GiftRankUser({ uid, diamond }));
  rank.sortRankUserList();
  expect(rank.rankUsers.map(({ uid }) => uid)).toEqual([9, 3, 7]);
  rank.clear();
  expect(rank).toMatchObject({ rankUsers: [], receivedDiamond: 0 });
});
