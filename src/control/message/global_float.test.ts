/*
 * Sends system broadcasts over both channels, the room ('rc') and the long connection ('zq'), and
 * looks at the banner queue and the reported arrivals. `runConfig` is 'zq', so in most tests only
 * the connection can show a banner. Slots, queue, app state and configuration are shared between
 * tests and are put back after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { globalFloatMsgQueue as queue } from './banner_queue';
import { decodeCustomMessageContent } from './contents';
import { SystemMessageCtrlType as Kind } from './ctrl_types';
import { receiveConnMessage, receiveSysRoomMessage } from './global_float';
import { type BroadcastChannel, Inbox } from './inbox';

const app = Dadavav.instance;

/**
 * The mock reads this variable at each call, so a test can turn a channel off midway by assigning
 * another list.
 */
let connected: BroadcastChannel[];
let reports: unknown[];

beforeEach(() => {
  connected = ['rc', 'zq'];
  reports = [];
  Inbox.slots = {
    globalBroadcast: {
      runConfig: 'zq',
      isConnected: (channel) => connected.includes(channel),
      verifyResetRCConnect: vi.fn(({ targetId }) => targetId === 'system'),
    },
  };
  // This 0 comes back as `rc_connection` in the reports.
  vi.spyOn(imClient, 'getConnectionStatus').mockResolvedValue(0);
  vi.spyOn(maidianApi, 'upload').mockImplementation((_event, _type, info) => reports.push(info));
});
afterEach(() => {
  Inbox.slots = {};
  app.appLifecycleState = 'resumed';
  DorvZTConfigManager.instance.bannedSystemMsgList = [];
  // Emptied in place, because the code that fills it holds the same array.
  queue.length = 0;
});

const user = { id: '10000' };
/**
 * The `send_time` out here plays no part in the age of a broadcast; that is read from `extra`.
 */
const overConnection = (ctrl: Kind, extra: Json) =>
  receiveConnMessage(JSON.stringify({ send_time: 1, objectname: 'QV:SysRoomCtrlMsg', body: { ctrl, extra }, user }));
const house = { senderUserId: '10000', targetId: 'system' };
/**
 * The room delivers content that is already decoded, unlike the connection, which delivers text.
 * By default the sender and room are ones that may broadcast.
 */
const overRoom = (ctrl: Kind, extra: Json, offline = false, from = house) => {
  const content = decodeCustomMessageContent('QV:SysRoomCtrlMsg', { body: { ctrl, extra }, user });
  return receiveSysRoomMessage({ content, ...from } as ImMessage, offline);
};

/**
 * Times are in milliseconds: `ago(301)` lies 301,000 before now, just over five minutes.
 */
const ago = (seconds: number) => Date.now() - seconds * 1000;
/**
 * Gift and scene travel as JSON texts within the parameters, so a case can break one of them
 * without breaking the whole message.
 */
const gift = '{"id":1,"name":"花"}';
/**
 * The city code of this room is "11", the two characters before the last two; a case below closes
 * that city.
 */
const scene_value = '{"room_id":"88001122"}';
const present = { sender_id: 1, sender_name: '陈默', recipient_id: 2, gift, scene_value };
const recharge = { recharge_user_id: 1, recharge_amount: 30 };
const result = { active_user_id: 1, activity_type: 7 };

// Undefined at the end means that no banner may appear. The old recharge still shows because its
// rule names no time, while the gift is held to an age limit. A ban has no banner at all.
test.each<[string, Kind, Json, object | undefined]>([
  ['a gift', Kind.sendGift, present, { type: 'sendGiftMsg', user: { uid: 1, nick: '陈默' }, isPlaying: false }],
  ['a gift of 5 minutes ago', Kind.sendGift, { ...present, send_time: ago(301) }, undefined],
  ['a gift without its place', Kind.sendGift, { ...present, scene_value: '' }, undefined],
  ['a gift that is none', Kind.sendGift, { ...present, gift: 'oops' }, undefined],
  ['a gift to nobody', Kind.sendGift, { ...present, recipient_id: 0 }, undefined],
  [
    'an old recharge',
    Kind.recharge,
    { ...recharge, send_time: ago(3600) },
    { type: 'rechargeMsg', rechargeAmount: 30 },
  ],
  ['a new matchmaker', Kind.promotion, { promotion_user_name: '云' }, { type: 'promotionMsg', user: { nick: '云' } }],
  ['a box for nobody', Kind.treasureBox, { ...present, recipient_id: 0 }, undefined],
  ['a reward of another kind', Kind.inviteReward, { reward_type: 3 }, { type: 'inviteReward' }],
  ['a reward without its gift', Kind.inviteReward, { reward_type: 1 }, undefined],
  ['a result', Kind.activityResultWithShield, result, { type: 'userActivityResult', iconWidth: 30 }],
  ['a wrong value', Kind.userActivityResult, { ...result, bg_stops: ['x'] }, undefined],
  ['a ban', Kind.banUser, { user_id: 1 }, undefined],
])('%s becomes a banner, or none', async (_, ctrl, extra, banner) => {
  await overConnection(ctrl, extra);
  // Checks the number of banners first, so that a second one can't slip by; the fields are
  // compared below.
  expect(queue).toEqual(banner ? [expect.objectContaining({ type: expect.any(String) })] : []);
  if (banner) expect(queue[0]).toMatchObject(banner);
});

test('of two copies one is shown, and both are told of while they are fresh', async () => {
  const fresh = { ...recharge, send_time: ago(100), uuid: 'u' };
  // Reported but not shown, since 'rc' isn't the configured channel.
  await overRoom(Kind.recharge, fresh);
  expect(queue).toHaveLength(0);
  await overConnection(Kind.recharge, fresh);
  // At 121 seconds this is too old for a report, whose limit is two minutes, yet it still becomes
  // a banner. Three messages thus give two banners and two reports.
  await overConnection(Kind.recharge, { ...fresh, send_time: ago(121) });
  expect(queue).toHaveLength(2);
  expect(reports).toEqual([
    expect.objectContaining({ push_channel: 'rc', uuid: 'u', rc_connection: 0 }),
    expect.objectContaining({ push_channel: 'zq', uuid: 'u', rc_connection: 0 }),
  ]);
});

// The shield case closes activity 1, the wheel, though the result is of activity 7: with
// `use_shield` set, a closed wheel hides other results too.
test.each<[string, () => void, Kind, Json]>([
  ['while the app is away', () => (app.appLifecycleState = 'paused'), Kind.recharge, recharge],
  ['from a channel that is off', () => (connected = ['rc']), Kind.recharge, recharge],
  [
    'from a city that is closed',
    () => (DorvZTConfigManager.instance.bannedSystemMsgList = ['11']),
    Kind.sendGift,
    present,
  ],
  ['of a closed activity', () => ban(7), Kind.userActivityResult, result],
  ['that has a shield', () => ban(1), Kind.activityResultWithShield, { ...result, use_shield: 1 }],
  ['of the closed wheel', () => ban(1), Kind.lottery, { user_id: 1, gift }],
])('nothing is shown %s', async (_, happen, ctrl, extra) => {
  // The first broadcast must get through, which proves that the second is held back by `happen`
  // and nothing else.
  await overConnection(ctrl, extra);
  happen();
  await overConnection(ctrl, extra);
  expect(queue).toHaveLength(1);
});

/**
 * Defined below the cases that use it, which works because they call it only once the tests run.
 */
const ban = (banned: number) => {
  vi.spyOn(DorvZTConfigManager.instance, 'queryActivityBannedStatus').mockImplementation(
    async (type) => type === banned,
  );
};

// Each text must be dropped without a rejection, since a throw would fail the awaited call.
test.each([
  ['no JSON', 'oops'],
  ['null', 'null'],
  ['another kind', '{"objectname":"QV:RoomCtrlMsg","body":{"ctrl":1},"user":{}}'],
  ['no sender', JSON.stringify({ objectname: 'QV:SysRoomCtrlMsg', body: { ctrl: 1, extra: recharge } })],
])('%s costs nothing', async (_, text) => {
  await receiveConnMessage(text);
  expect(queue).toHaveLength(0);
});

test('a message of the system room tells that the user is in it', async () => {
  // Sent as an offline message on purpose: it shows no banner, but the room must still be verified
  // before it is skipped.
  await overRoom(Kind.recharge, recharge, true);
  expect(Inbox.slots.globalBroadcast?.verifyResetRCConnect).toHaveBeenCalledOnce();
});

test.each([
  ['somebody in the system room', '100021', 'system'],
  ['somebody in a live room', '100021', '880001'],
  ['the house in a live room', '10000', '880001'],
])('%s has nothing to tell the whole app', async (_, senderUserId, targetId) => {
  // Makes 'rc' the channel that shows banners; otherwise the queue would stay empty whoever the
  // sender was.
  Object.assign(Inbox.slots.globalBroadcast ?? {}, { runConfig: 'rc' });
  await overRoom(Kind.recharge, recharge, false, { senderUserId, targetId });
  expect(queue).toHaveLength(0);
  // The same broadcast from the house in the system room does show, so the sender or the room made
  // the difference.
  await overRoom(Kind.recharge, recharge);
  expect(queue).toHaveLength(1);
});
