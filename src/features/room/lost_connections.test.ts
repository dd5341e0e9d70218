/*
 * Plays one fixed story in a room, undisturbed and then again with each kind of lost connection,
 * and checks that both end in the same state. `story` enters a room on faked time and mocked
 * answers, lets it hear what `said` holds, breaks and restores a connection, and returns the
 * visible state, which `look` copies and `flat` turns into paths. The test over kinds and roles
 * compares those paths, apart from the ones that `NOTED` and `OVER` let through. The last test
 * covers messages that never arrive after a break, where the state must come from the server.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { WishChange } from '#/features/wishes/wishes_feature';
import { Dadavav } from '#/model/dadavav';
import type { RoomUserRole } from '#/model/room_user';
import { UserInfo } from '#/model/user';
import { WishListModel } from '#/model/wish_list';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';
import { streamEngine } from '#/platform/stream/engine';
import { Update } from '#/platform/stream/types';
import { RoomAgent } from './room_agent';
import { RoomController } from './room_controller';
import { enteredRoom, testPhone, testServices } from './test_room';

const START = 1_700_000_000_000;
const [ME, HOST, GUEST, HOUSE] = [7, 1, 5, 10000];
/**
 * In seconds, while `START` is in milliseconds: 1,700,000,000 + 600, so ten minutes after the
 * story begins. The name is spelled as in the messages, so that it can go into them by shorthand.
 */
const end_time = START / 1000 + 600;

beforeEach(() => {
  const page = { view: () => null };
  openApp({ '/index': page, '/live_stop': page }, '/index');
});

// The logged-on user is kept in a singleton and would otherwise still be there in the next test.
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

/** What is said in the room, by whom and to whom. */
const said: [from: number, kind: Kind, extra: Json, to?: number][] = [
  [HOST, Kind.muteLive, { mute: 1 }, ME],
  [HOUSE, Kind.conversionToPrivate, { type: 0, target_id: GUEST, end_time, reward: 5 }],
  [HOUSE, Kind.conversionToPrivate, { type: 1, target_id: GUEST, end_time, reward: 5 }],
  [HOUSE, Kind.receiveGiftRankStatusChanged, { rank_list: [{ uid: GUEST, received_diamond: 5, guard_list: [] }] }],
  [HOUSE, Kind.refreshHostInfo, { weekly_gift_rank: '{"receive_rank":3}' }],
  [HOUSE, Kind.wishListStatusChanged, { changed_type: 0, changed_value: { gift_id: 4, gift_name: '玫瑰' } }],
  [GUEST, Kind.newRequestToConvertPrivate, {}],
  [GUEST, Kind.joinLiveRequest, {}, ME],
];

/** The loss of the user's own connection, or of another user's. */
const LOSSES = ['the streams', 'the messages', 'the network', 'a guest', 'the host'] as const;
/**
 * 'nothing' stands for the undisturbed run and stays out of `LOSSES`, because the test loops over
 * those to compare each with it.
 */
type Loss = 'nothing' | (typeof LOSSES)[number];

/** What a room shows in the end, by where it stands. */
async function story(roomType: string, role: RoomUserRole, loss: Loss) {
  // Each run begins at the same faked moment, so times kept in the state can be compared between
  // runs.
  vi.useFakeTimers({ now: START });
  Dadavav.instance.setServerTimestamp(START / 1000);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 2, session: 's' });
  testPhone();
  testServices();
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(new ApiResponse(-1));
  vi.spyOn(activityAction, 'doGetPrivateEndTime').mockResolvedValue(new ApiResponse(0, '', { end_time, reward: 5 }));
  vi.spyOn(imClient, 'joinChatRoom').mockReturnValue();
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, gender: 2 }));
  const isHost = role === 'host';
  const stream = (uid: number, pos: number) => ({
    ...{ userId: `${uid}`, userName: `U${uid}`, streamId: `s${uid}` },
    extraInfo: JSON.stringify({ pos, publish_start_at: START }),
  });
  // A host's own stream isn't listed, since he publishes it himself further down. Others find the
  // host at 0 and the guest at 2, which leaves 1 for a user who is a guest.
  const streams = isHost ? [stream(GUEST, 2)] : [stream(HOST, 0), stream(GUEST, 2)];
  const owner = isHost ? ME : HOST;
  const about = { roomType, owner, hostStreamId: 'mine', creator: new UserInfo({ id: owner }) };
  const room = await enteredRoom(about, streams, role);
  vi.spyOn(imClient, 'getConnectionStatus').mockResolvedValue(ConnectionStatus.Connected);
  // Used for the first entry, and again for the return after the messages were lost.
  const connect = async () => {
    await room.messageAgent.rejoinPendingRCRoom();
    room.messageAgent.onRCRoomJoined(0);
  };
  await connect();
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  const ticket = { useFreeTicket: true, freeTicketEndTime: end_time, isNewbie: true };
  if (role !== 'audience')
    await room.publishing.startSelfPublish('mine', isHost ? 0 : 1, role, room.kind.hasPictures, ticket);
  await vi.advanceTimersByTimeAsync(5000);

  // Built once, before any loss, so `sentTime` is the same in each run even if the messages are
  // heard after the break. Without a fourth entry a message goes to the room, 'r1'. If the user is
  // the host, what `HOST` says comes from `ME`.
  const messages = said.map(([from, kind, extra, to = 'r1'], i) => {
    const sender = from === HOST && isHost ? ME : from;
    const rcMsg = { targetId: 'r1', senderUserId: `${sender}`, sentTime: Date.now(), messageUId: `m${i}` };
    return new RoomMessageCtrl(rcMsg as ImMessage, new UserInfo({ id: sender }), kind, `${to}`, JSON.stringify(extra));
  });
  // The second argument counts down: with eight messages the first gets 8 and the last gets 1.
  const hear = () => {
    for (const [i, message] of messages.entries())
      room.messageAgent.handleRoomMessageReceived(message, messages.length - i, false, false);
  };
  // These two losses cut off the messages, so the room hears them only after it has joined again.
  // In the other runs they are heard before the break.
  const isSaidLater = loss === 'the messages' || loss === 'the network';
  if (!isSaidLater) hear();
  await vi.advanceTimersByTimeAsync(3000);
  if (loss === 'the streams' || loss === 'the network') {
    // Only the next login fails; later ones get the answer that was set up before, so coming back
    // takes a further attempt.
    vi.mocked(streamEngine.room.login).mockResolvedValueOnce({ code: 1, streams: [] });
    room.streamAgent.onZegoLiveRoomDisconnect(1);
  }
  // Undefined for losses that concern no other user. `theirs` is then empty, and so it is for 'the
  // host' when the user is the host; the two updates below still run, with no streams in them.
  const who = { 'a guest': GUEST, 'the host': HOST }[loss as string];
  const theirs = streams.filter(({ userId }) => Number(userId) === who);
  const { watching } = room.streamAgent;
  await watching.onZegoLiveRoomStreamUpdated(Update.Deleted, theirs);
  await vi.advanceTimersByTimeAsync(3000);
  await watching.onZegoLiveRoomStreamUpdated(Update.Added, theirs);
  if (isSaidLater) {
    await connect();
    hear();
  }
  // The waits add up to 5 + 3 + 3 + 9 = 20 seconds in each run, whatever is lost. Countdowns can
  // be compared only as long as this sum doesn't depend on `loss`.
  await vi.advanceTimersByTimeAsync(9000);
  // Read before the room is left, as leaving may change the state. Features are keyed by class
  // name, so of two with the same class only the later one would be compared.
  const features = Object.fromEntries(room.features.map((feature) => [feature.constructor.name, look(feature)]));
  const shown = flat({ role: room.role, seats: look(room.onLiveUsersController), ...features });
  await RoomAgent.leaveAllRoom();
  room.end();
  vi.useRealTimers();
  return shown;
}
/** All that a feature lets others see. */
function look(value: unknown, depth = 0): unknown {
  // Functions become undefined, and so does a `RoomController`, since following a feature's link
  // to its room would lead round in circles. Objects more than four levels down are cut off too.
  // Private `#` fields and getters of a class aren't among the entries, and a Set looks empty.
  if (typeof value !== 'object' || value === null) return typeof value === 'function' ? undefined : value;
  if (value instanceof RoomController || depth > 4) return;
  const entries: [unknown, unknown][] = value instanceof Map ? [...value] : Object.entries(value);
  return Object.fromEntries(entries.map(([key, part]) => [String(key), look(part, depth + 1)]));
}
/**
 * Writes each plain value under its path: `{ seats: { a: 1 } }` gives `.seats.a` with 1. An empty
 * object leaves no path at all.
 */
function flat(value: unknown, path = '', all: Record<string, unknown> = {}) {
  if (typeof value !== 'object' || value === null) all[path] = value;
  else for (const [key, part] of Object.entries(value)) flat(part, `${path}.${key}`, all);
  return all;
}

const kinds = ['LIVE', 'PRIVATE', 'SEVENROOM', 'ANGEL', 'ROOMCHAT', 'ROOMPLAY'];
const roles: RoomUserRole[] = ['host', 'guest', 'audience'];
/** State that may differ after a break: the return itself, when users left, and statistics. */
const NOTED = /republish|lastLeftAt|lastJoinLiveDuration/;
/** Requests and offers end when one of their users leaves the mic. */
const LEFT = /ConvertPrivateController.request|ConvertReward.*remainTime/;
/**
 * Paths that may differ after one loss only. A loss without an entry, such as 'the streams', has
 * just `NOTED` to excuse it.
 */
const OVER: Partial<Record<Loss, RegExp>> = {
  // A request counts down from when it is heard.
  'the messages': /request\.(startedAt|secondsLeft)$/,
  // Messages about people on the mic do nothing while the user's own streams aren't back.
  'the network': /muted|isFromMic|request\.(startedAt|secondsLeft)|ConvertReward.*(remainTime|reward)$/,
  'a guest': LEFT,
  'the host': LEFT,
};

// Six kinds by three roles make 18 tests, and each tells the story six times: once undisturbed and
// once for each loss.
test.each(kinds.flatMap((kind) => roles.map((role) => [kind, role] as const)))(
  'in the end a lost connection changes nothing: %s, %s',
  async (kind, role) => {
    const kept = await story(kind, role, 'nothing');
    for (const loss of LOSSES) {
      const lost = await story(kind, role, loss);
      // Paths of both runs, so that a value which appears only after a loss is noticed as well as
      // one that is gone.
      const places = [...new Set([...Object.keys(kept), ...Object.keys(lost)])];
      const mayDiffer = (place: string) => NOTED.test(place) || !!OVER[loss]?.test(place);
      const changed = places.filter((place) => kept[place] !== lost[place] && !mayDiffer(place));
      expect(changed.map((place) => `${loss}: ${place} is ${lost[place]}, not ${kept[place]}`)).toEqual([]);
    }
  },
);

test('more was said in a break than comes with coming back: the server tells how things are', async () => {
  vi.useFakeTimers({ now: START });
  testServices();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 2, session: 's' });
  const room = await enteredRoom({ owner: HOST });
  await vi.advanceTimersByTimeAsync(2000);
  // Known before the break, but not in the server's list below, so it must be gone in the end.
  room.wishes.onWishListStatusChanged(WishChange.added, new WishListModel({ giftId: 3 }));
  const told = (data: unknown) => new ApiResponse(0, '', data as never);
  vi.spyOn(giftAction, 'doGetWistList').mockResolvedValue(told({ wish_list: [{ gift_id: 4 }] }));
  vi.spyOn(giftAction, 'doGetGiftRankDetail').mockResolvedValue(
    told({ current_weekly_gift_rank: { receive_rank: 3 } }),
  );
  vi.spyOn(room, 'getOnLiveUsers').mockReturnValue([{ publisher: new UserInfo({ id: GUEST }) }] as never);
  const ranks = told([{ link_uid: GUEST, total_diamond: 5, list: [] }]);
  vi.spyOn(activityAction, 'doBatchGetActivityLiveBillboard').mockResolvedValue(ranks);
  for (const _ of [1, 2]) {
    room.messageAgent.onRCRoomJoined(0);
    await vi.advanceTimersByTimeAsync(1000);
  }
  // Exactly 4: the server's list replaces the old one, and a merge would leave 3 here as well.
  expect([...room.wishes.all.keys()]).toEqual([4]);
  expect(room.ranks.week?.receiveRank).toBe(3);
  expect(room.liveRanks.getLiveRankByUser(GUEST).receivedDiamond).toBe(5);
});
