/*
 * Follows invitations from the incoming message to a card, the edge of a page or the stored list.
 * `invite` sends one message through `receiveRoomNews`; then `cards` counts the open cards, and
 * `why` holds the decisions reported to the statistics, in their order. The clock is faked, so
 * pauses and lifetimes pass at once, and the results depend on the order of the calls. Login and
 * configuration are set up before each test, and the managers are dropped after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TestABManager } from '#/control/config/test_ab_manager';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { RoomAgent } from '#/features/room/room_agent';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { InviteJoinLiveConfigModel } from '#/model/invitation';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { JoinLiveInvitationDialogManager } from './invitation_dialogs';
import { receiveRoomNews } from './receive';
import { JoinLiveInvitationManager } from './received_invitations';

/**
 * Differs from 1, the default inviter; otherwise plain invitations would be turned down as
 * 'same_user'.
 */
const ME = 7;
let why: string[];
const config = DorvZTConfigManager.instance;
const manager = () => JoinLiveInvitationDialogManager.instance;

beforeEach(() => {
  // This fakes `Date` too, so `sentTime` moves only when a test advances the clock.
  vi.useFakeTimers();
  const pages = ['/index', '/live_one_call_page', '/personal/edit', '/attest/idcard'];
  openApp(Object.fromEntries(pages.map((page) => [page, { view: () => null }])), '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 2, age: 30, session: 's' });
  config.inviteJoinLiveConfig = new InviteJoinLiveConfigModel({ refuseCount: 2, silence: 300 });
  why = [];
  // A decision uploaded without a reason means that the invitation is shown, and is listed as
  // 'shown'. Other events are swallowed.
  vi.spyOn(maidianApi, 'upload').mockImplementation((event, _type, { reason = 'shown' } = {}) => {
    if (event === 'judge_rc_result') why.push(String(reason));
  });
  vi.spyOn(roomAction, 'doSyncInvitePopupData').mockResolvedValue(null as never);
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(0);
  vi.spyOn(config, 'queryPrivateRoomJoinLiveConfig').mockResolvedValue(undefined as never);
});
// The managers live in the registry and would carry pauses, refusals and stored invitations into
// the next test.
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  registry.delete(JoinLiveInvitationDialogManager);
  registry.delete(JoinLiveInvitationManager);
  config.reset();
  Dadavav.instance.currentLogonUser = undefined;
});

async function invite(extra: Json = {}, { ctrlType = Kind.inviteJoinLiveRoom, from = 1, isLate = false } = {}) {
  const about = { room_id: `room of ${from}`, live_id: 'l', room_type: 'LIVE', ...extra };
  const sender = new UserInfo({ id: from, nick: `N${from}` });
  const rcMsg = { messageUId: 'm', senderUserId: String(from) } as ImMessage;
  const message = {
    type: 'ctrl',
    sender,
    sentTime: Date.now(),
    rcMsg,
    ctrlType,
    extra: JSON.stringify(about),
  } as const;
  await receiveRoomNews(message, isLate);
  // Gives the promises behind a card time to settle, so that it is open when `invite` returns,
  // unless its loading takes longer.
  await vi.advanceTimersByTimeAsync(10);
}
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
/**
 * The page '/index' lies at the bottom of the stack and isn't a card.
 */
const cards = () => nav.stack.length - 1;

test('there is one card at a time, with a pause after each, and a card closes after 30 seconds', async () => {
  await invite();
  await pass(10);
  await invite({}, { ctrlType: Kind.inviteJoinSevenRoom });
  await invite({ room_type: 'PRIVATE' }, { ctrlType: Kind.inviteJoinPrivateRoom }); // private rooms have their own pace
  // The second invitation meets the pause. The private one gets past it, but finds a card open.
  expect([cards(), why]).toEqual([1, ['shown', 'in_silent', 'invite_shown']]);
  // After 10 + 19 seconds the card is still open, and one more second closes it. Running out isn't
  // a refusal, so `refuseTimes` stays 0.
  await pass(19);
  expect(cards()).toBe(1);
  await pass(1);
  expect([cards(), manager().refuseTimes]).toEqual([0, 0]);
  await invite();
  expect([cards(), why.at(-1)]).toEqual([1, 'shown']);
});

test('when the host of the user’s room turns it private, the room hears of it and no card opens', async () => {
  const hear = vi.fn();
  emiter.on('convert_private_room_msg_received', hear);
  // The event is emitted before the decision, so the listener hears it although the invitation is
  // then turned down.
  await invite({ room_type: 'PRIVATE', response_to_convert_private: 1 }, { ctrlType: Kind.inviteJoinPrivateRoom });
  emiter.off('convert_private_room_msg_received', hear);
  expect([cards(), why, hear.mock.calls.length]).toEqual([0, ['response_to_convert_private'], 1]);
});

test.each([
  [true, 1],
  [false, 0],
])(
  'an invitation that comes late is shown only if it answers a request of the user (%s): %i cards',
  async (isAsked, shown) => {
    // The message is the same in both rows; only the noted request makes it an awaited answer.
    if (isAsked) privateRoomRequests.add('room of 1', 1);
    const how = { ctrlType: Kind.inviteJoinPrivateRoom, isLate: true };
    await invite({ room_type: 'PRIVATE', response_to_guest_request: 1 }, how);
    expect(cards()).toBe(shown);
  },
);

test('while a card loads, no other one opens, and its time begins when it opens', async () => {
  vi.mocked(roomAction.doGetLinkCardCount).mockImplementation(() => new Promise((done) => setTimeout(done, 5000, 1)));
  await invite({ room_type: 'PRIVATE' }, { ctrlType: Kind.inviteJoinPrivateRoom });
  await invite();
  // The loading card already counts as showing, but isn't reported yet. So the only entry is that
  // of the second invitation.
  expect([cards(), why]).toEqual([0, ['invite_shown']]);
  await pass(5);
  expect(cards()).toBe(1);
  // The card opened after 5 seconds and lasts until 35. If its time had begun with the message, it
  // would be gone by now.
  await pass(29);
  expect(cards()).toBe(1);
  await pass(1);
  expect(cards()).toBe(0);
});

test('after a number of refusals no invitation is shown for a while', async () => {
  for (let i = 0; i < 2; i++) {
    await invite();
    manager().handleUserRefuseInvite();
    // 31 seconds outlast the card and the pause after it. What stops the third invitation is
    // therefore the second refusal, as `refuseCount` is 2, and not the pause, which is checked
    // first.
    await pass(31);
  }
  await invite();
  expect(why).toEqual(['shown', 'shown', 'in_refuse']);
  // This is the configured `silence`. Once it is over, the count of refusals starts again from 0.
  await pass(300);
  await invite();
  expect([why.at(-1), manager().refuseTimes]).toEqual(['shown', 0]);
});

// The default room is 'room of 1', not 'r1', so the rows with a mic are decided by the seat alone.
// Host or guest depends on whether the user owns the room. An unreadable invitation never gets as
// far as a decision, so nothing is reported.
test.each<[what: string, extra: Json, prepare: () => unknown, reason: string | undefined]>([
  ['into the room that the user is in', { room_id: 'r1' }, () => enter(), 'same_room'],
  ['into the room that the user is just entering', { room_id: 'r1' }, comeIn, 'same_room'],
  ['while the user is a guest on a mic', {}, () => enter(1).then((room) => room.sit(ME)), 'guest_on_live'],
  ['while the user is the host on a mic', {}, () => enter(ME).then((room) => room.sit(ME)), 'host_on_live'],
  ['by the user', {}, () => Object.assign(Dadavav.instance.currentLogonUser as UserInfo, { id: 1 }), 'same_user'],
  ['that can’t be read', { room_id: 5, live_id: [] }, () => {}, undefined],
])('no card is shown for an invitation %s', async (_what, extra, prepare, reason) => {
  await prepare();
  await invite(extra);
  expect([cards(), why]).toEqual([0, reason ? [reason] : []]);
});

function comeIn() {
  const room = testRoom({ roomId: 'r1', owner: 1 });
  // Joining never ends, which keeps the user on the way in. That is why the registration isn't
  // awaited.
  room.joinRoom.mockReturnValue(new Promise(() => {}));
  void RoomAgent.registerRoomController(room);
}

async function enter(owner = 1) {
  const room = testRoom({ roomId: 'r1', owner });
  await RoomAgent.registerRoomController(room);
  return room;
}

test('the last page that wants to shows invitations at its edge, answers to the user’s requests at any time', async () => {
  // Otherwise the edge would turn the invitations down with 'disableTopInvitePop'.
  vi.spyOn(TestABManager, 'disabledTopInvitePopInLiveRoom').mockReturnValue(false);
  const told: string[] = [];
  const [, endAbove] = ['below', 'above'].map((page) => manager().showAtEdge({ invite: () => void told.push(page) }));
  privateRoomRequests.add('room of 1', 1);
  await invite();
  await invite();
  await invite({ response_to_guest_request: 1 });
  endAbove?.();
  await pass(30);
  await invite();
  // The second invitation comes too soon; the third passes as an awaited answer. The edge itself
  // reports nothing when it shows one, so 'in_silent' stands alone. After `endAbove` the page
  // below takes over.
  expect([cards(), told, why]).toEqual([0, ['above', 'above', 'below'], ['in_silent']]);
});

const ANSWER = { room_type: 'PRIVATE', response_to_guest_request: 1 };
const answer = (from: number) => invite(ANSWER, { ctrlType: Kind.inviteJoinPrivateRoom, from });

test('the answer of a host whom the user has asked is shown once, also after refusals or another card', async () => {
  for (let i = 0; i < 2; i++) {
    await invite();
    manager().handleUserRefuseInvite();
    await pass(31);
  }
  privateRoomRequests.add('room of 1', 1);
  // Host 2 wasn't asked, so the flag in the message doesn't help and the refusals still count.
  await answer(2);
  expect([cards(), why.at(-1)]).toEqual([0, 'in_refuse']);
  await answer(1);
  expect([cards(), why.at(-1)]).toEqual([1, 'shown']);
  // An awaited answer passes the silence without ending it.
  expect(manager().shouldKeepSilenceAfterUserRefuse()).toBe(true);
  // The first answer has settled the request. This one is treated like any other invitation and
  // comes too soon after the last card.
  await answer(1);
  expect(why.at(-1)).toBe('in_silent');
  privateRoomRequests.add('room of 3', 3);
  await answer(3);
  // The awaited answer opens over the card of host 1, which is still there.
  expect([cards(), why.at(-1)]).toEqual([2, 'shown']);
});

test('of each room and each inviter the latest invitation is kept, the unread before the read', async () => {
  const { instance } = JoinLiveInvitationManager;
  await invite({ room_id: 'a' }, { from: 1 });
  await invite({ room_id: 'b' }, { from: 2 });
  await invite({ room_id: 'c' }, { from: 1 });
  await invite({ room_id: 'd', response_to_convert_private: 1 }, { from: 3, ctrlType: Kind.inviteJoinPrivateRoom });
  await invite({ room_id: 'e' }, { from: 4 });
  instance.markInvitationRead('c');
  instance.resort();
  // 'c' has replaced 'a', as both come from inviter 1, and 'd' only converts a room and isn't
  // kept. The newest comes first, but 'c' has been read and moves behind 'b'. Invitations are
  // listed even if no card was shown for them.
  expect(instance.invitations.map(({ roomId }) => roomId).join()).toBe('e,b,c');
  instance.markRoomClosed('b');
  instance.removeRoomClosedInvitation();
  expect(instance.getUnreadInvitationList().map(({ roomId }) => roomId)).toEqual(['e']);
});
