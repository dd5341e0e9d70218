/*
 * Opens club chats against a sandbox of test services, with the message client's calls spied on,
 * and checks which chat room the user is in, what role he has, and what remains once a club is
 * left or lost. `open` starts a chat controller and keeps it in `chats`, and the hook after each
 * test ends those chats and empties the singletons that tests share. Joins, quits and repeated
 * words go into `said` in the order they happen, so tests compare whole sequences. Much of the
 * work runs on unawaited, which is why expectations are polled with `until`.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp, showSheet } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { GroupMessageCtrlType } from '#/control/message/ctrl_types';
import { Inbox } from '#/control/message/inbox';
import * as sending from '#/control/message/sending';
import { SdkAdapter } from '#/control/sdk/sdk_adapter';
import { ChatController } from '#/features/chat/chat_controller';
import { ImMessageText } from '#/features/chat/messages';
import { receiveChats } from '#/features/chat/receive';
import { canShareToCorner } from '#/features/room/share_to_club';
import { Dadavav } from '#/model/dadavav';
import { Group, JoinFlag } from '#/model/group';
import { UserInfo } from '#/model/user';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';
import { getLoadCornerDataStatus } from '#/utils/prefs/social';
import { as, world } from '../../../sandbox/test_services';
import { ClubChat } from './club_chat';
import { CornerChatRoomAgent as agent } from './club_chat_room_agent';
import { loadClub } from './club_facts';
import { CornerManager } from './club_manager';
import { loseClub, quit } from './membership';
import { forgetMyClub, loadMyClub, myClub } from './my_club';

/**
 * `owner` is logged in at the start of each test and holds role 2 in club 3001, which several
 * expectations rely on.
 */
const [owner, member] = [100001, 100023]; // 红娘晓月 has the first club
const clubs = CornerManager.instance;
const app = Dadavav.instance;
/**
 * The check throws until the awaited state is there, so it is tried again every 5 ms and fails
 * with its last error when time runs out.
 */
const until = (check: () => void) => vi.waitFor(check, { interval: 5 });

/** What the chat rooms of clubs were told, and by which way. */
let said: string[];
/**
 * The mocked getConnectionStatus reads this at each call, so a test can change the connection
 * halfway by assigning to it.
 */
let status: number;

// Histories are empty and sending gives null unless a test replaces these answers, so rows and
// calls that a test sees come from its own steps.
beforeEach(() => {
  as({ id: owner, gender: 2 });
  said = [];
  status = ConnectionStatus.Connected;
  vi.spyOn(imClient, 'getConnectionStatus').mockImplementation(async () => status);
  vi.spyOn(imClient, 'joinChatRoom').mockImplementation((id) => void said.push(`join ${id}`));
  vi.spyOn(imClient, 'quitChatRoom').mockImplementation((id) => void said.push(`quit ${id}`));
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'getRemoteHistory').mockResolvedValue({ code: 0, messages: [] });
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'send').mockResolvedValue(null);
  vi.spyOn(sending, 'sendCornerChatRoomMessage').mockImplementation(async (id) => {
    said.push(`words to ${id}`);
    return null;
  });
});
afterEach(() => {
  // `splice(0)` empties the shared array for the next test, and the newest chat ends first. Chats
  // that a test has ended itself are ended a second time here, so `end` has to bear that. All this
  // comes before the user and the club state are cleared.
  for (const chat of chats.splice(0).reverse()) chat.end();
  registry.clear();
  clubs.clear();
  app.currentLogonUser = undefined;
  forgetMyClub();
});

const chats: ChatController[] = [];
/**
 * The chat room's id is the club's number as text, so 3001 shows up in `said` as "join 3001".
 */
function open(gid: number, joinFlag = JoinFlag.member) {
  const group = new Group({ gid, cornerId: String(gid), joinFlag });
  const chat = new ChatController({ kind: 'club', group }).begin();
  chats.push(chat);
  return chat;
}
/**
 * Two calls for one club give equal ids and times. Tests that need separate rows override
 * `messageId`, `messageUId` and `sentTime`.
 */
const sent = (gid: number): ImMessage => ({
  ...{ conversationType: 3, targetId: String(gid), messageId: 1, messageUId: `u${gid}`, objectName: 'RC:TxtMsg' },
  ...{ messageDirection: 1, senderUserId: String(owner), sentTime: 1, sentStatus: 30, receivedStatus: 0 },
  content: new TextMessage('在吗'),
});

test('the user is in the chat room of the club that is open, where his words are repeated', async () => {
  const chat = open(3001);
  await until(() => expect(said).toEqual(['join 3001']));
  // The event goes straight to the chat's features without a real sending, and the cast allows a
  // row with just the fields they need here.
  chat.tell('onSent', { rcMsg: sent(3001), type: 'text', sender: new UserInfo({ id: owner }) } as never);
  await until(() => expect(said.slice(1)).toEqual(['words to 3001']));
  const next = open(3002);
  // The old room has to be left before the new one is entered, and the order of the entries proves
  // it.
  await until(() => expect(said.slice(2)).toEqual(['quit 3001', 'join 3002']));
  chat.end();
  // Ending the older chat must not touch the newer one's room: `said` keeps its four entries
  // (join, words, quit, join) and 3002 stays the open club.
  expect([said.length, myClub.currentImScreenGroup?.gid]).toEqual([4, 3002]);
  next.end();
  expect([said.at(-1), myClub.currentImScreenGroup]).toEqual(['quit 3002', undefined]);
});

test('a room waits for the connection, and nobody enters one whose chat has closed meanwhile', async () => {
  status = ConnectionStatus.Connecting;
  // This chat ends in the same turn in which it began, before any connection, so a later join of
  // 3001 would come from a stale request.
  open(3001).end();
  open(3002);
  // The agent already names the room while it still waits, so this shows that 3002 is pending, not
  // that it has been joined.
  await until(() => expect(agent.cornerChatRoomId).toBe('3002'));
  status = ConnectionStatus.Connected;
  // Stands in for the signal of a restored connection. Setting `status` alone tells nobody that it
  // has changed.
  SdkAdapter.slots.rejoinPendingCornerChatRoom?.();
  await until(() => expect(said.filter((one) => one.startsWith('join'))).toEqual(['join 3002']));
});

test('whoever has no role in a club doesn’t keep that of the last one', async () => {
  const first = open(3001);
  await until(() => expect([myClub.myCornerRole, first.part(ClubChat)?.isManager]).toEqual([2, true]));
  first.end();
  // The sandbox is changed before the second chat opens, so the role for 3002 is answered with 0.
  // A role 2 kept from 3001 would fail the check below.
  world.clubs.find(({ gid }) => gid === 3002)?.members.set(owner, 0);
  open(3002);
  await until(() => expect([myClub.myCorner?.gid, myClub.myCornerRole]).toEqual([3002, 0]));
});

test('an outsider sees who runs a club, which isn’t the one to share rooms with', async () => {
  as(world.settle('路过的'));
  const about = open(3001, JoinFlag.stranger).part(ClubChat);
  // Waiting for the owner's role first makes sure that the club's facts have arrived. Otherwise
  // `myCorner` could be undefined merely because nothing had loaded.
  await until(() => expect(about?.roles.get(owner)).toBe(2));
  expect(myClub.myCorner).toBeUndefined();
});

test('a host can share her room with her club also where the first answer about it is lost', async () => {
  // The fault is ordered before the load begins, so sharing becomes possible only if the club is
  // asked for again after the failure.
  world.faults.order({ at: '/api/corner/my_corner', code: -1 });
  void loadMyClub();
  await until(() => expect(canShareToCorner()).toBe(true));
});

test('who enters is announced in the club that is open only', async () => {
  const sender = new UserInfo({ id: member });
  receiveChats();
  const greeted = vi.fn();
  emiter.on('enter_corner_msg', greeted);
  open(3001);
  // Calls the inbox's slot directly with a control message. The message's target is the club
  // entered, while its sender stays the same, so only the club can make the difference.
  const enter = (gid: number) =>
    Inbox.slots.onGroupCtrlMsgReceived?.(
      {
        sender,
        rcMsg: { ...sent(gid), senderUserId: String(sender.id) },
        ctrlType: GroupMessageCtrlType.enterCorner,
        type: 'ctrl',
        extra: '',
      } as never,
      ...([0, false, false] as const),
    );
  await enter(3002);
  await enter(3001);
  // The handler comes off before the expectation, so a failure there doesn't leave it on the
  // shared emitter for later tests.
  emiter.off('enter_corner_msg', greeted);
  expect(greeted.mock.calls).toEqual([[sender]]);
});

test('earlier messages count as fetched only once the server has answered', async () => {
  // A code other than 0 with no messages is a failed request, and must not be remembered as a
  // finished fetch.
  const ask = vi.spyOn(imClient, 'getRemoteHistory').mockResolvedValue({ code: 30001, messages: null });
  const chat = open(3005);
  await chat.messages.opening;
  expect(getLoadCornerDataStatus(3005)).toBe(false);
  chat.end();
  ask.mockResolvedValue({ code: 0, messages: Array.from({ length: 20 }, () => sent(3005)) });
  // Forgets the calls of the first chat but keeps the answer set just above, so the 3 below counts
  // the second chat's requests alone.
  ask.mockClear();
  open(3005);
  await until(() => expect([getLoadCornerDataStatus(3005), ask.mock.calls.length]).toEqual([true, 3]));
});

test('a slow server keeps nobody from what his phone has kept, and what it tells comes in later', async () => {
  const at = (messageId: number) => ({ ...sent(3006), messageId, messageUId: `m${messageId}`, sentTime: messageId });
  let stored = [at(9)];
  let answer = () => {};
  vi.spyOn(imClient, 'getHistory').mockImplementation(async () => stored);
  // The promise's body runs at once, so `answer` is the real resolver before the chat opens. The
  // server stays silent until the test calls it.
  vi.spyOn(imClient, 'getRemoteHistory').mockReturnValue(
    new Promise((done) => {
      answer = () => done({ code: 0, messages: [at(8)] });
    }),
  );
  const { messages } = open(3006);
  const times = () => messages.rows.map(({ sentTimestamp }) => sentTimestamp);
  await messages.opening;
  expect(times()).toEqual([9]);
  // The phone's store gets the older message before the server answers, so rereading the store
  // then finds both. Rows stand newest first, hence 9 before 8.
  stored = [at(9), at(8)];
  answer();
  await until(() => expect(times()).toEqual([9, 8]));
});

test.each([
  [0, false],
  [500, true],
])('whose wish to leave a club is answered with %i is a member as the server tells', async (code, isMember) => {
  // The code is part of the name, so the two runs settle under different names.
  const me = world.settle(`新来的${code}`);
  world.clubs.find(({ gid }) => gid === 3001)?.members.set(me.id, 0);
  as(me);
  await clubs.loadCornerList();
  const club = clubs.getCorner(3001) as Group;
  // Replaced only after the list has loaded the club, so what is tested is the answer to leaving:
  // 0 takes the club from the list, 500 leaves it there.
  vi.spyOn(groupAction, 'doQuit').mockResolvedValue(new ApiResponse(code));
  await quit(club);
  expect(!!clubs.getCorner(3001)).toBe(isMember);
});

test('nothing is left of a club that has thrown the user out, and of others everything', async () => {
  await clubs.loadCornerList();
  const club = clubs.getCorner(3001);
  myClub.myCorner = club;
  myClub.myCornerRole = 1;
  // Losing another club comes first: `myCorner` and the role 1 set by hand must survive it, and go
  // only with 3001 itself.
  loseClub(3002);
  expect([myClub.myCorner, myClub.myCornerRole]).toEqual([club, 1]);
  loseClub(3001);
  expect([clubs.getCorner(3001), myClub.myCorner, myClub.myCornerRole]).toEqual([undefined, undefined, 0]);
});

test.each([
  [3001, ['/index']],
  [3002, ['/index', '/corner_screen']],
])('whoever reads a club’s chat while club %i throws him out', (gid, left) => {
  const blank = { view: () => null };
  openApp({ '/index': blank, '/corner_screen': blank }, '/index');
  void pushBare('/corner_screen');
  open(3001);
  void showSheet(null); // a user's card
  loseClub(gid);
  // A sheet without a name falls back to an empty list, which `flatMap` drops, so just the pages
  // are compared. Losing 3001 takes its chat page away, while losing 3002 leaves it open.
  expect(nav.stack.flatMap(({ name = [] }) => name)).toEqual(left);
});

test('whoever leaves a club from a sheet over a room is back in the room', async () => {
  const blank = { view: () => null };
  openApp({ '/index': blank, '/live_room': blank }, '/index');
  void pushBare('/live_room');
  void showSheet(null);
  vi.spyOn(groupAction, 'doQuit').mockResolvedValue(new ApiResponse(0));
  await quit(new Group({ gid: 3001 }));
  // Here `map` keeps nameless entries as undefined, so a sheet left open over the room would fail
  // the comparison.
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index', '/live_room']);
});

test('a member who isn’t known as one yet is announced as soon as he is', async () => {
  const announced = vi.spyOn(imClient, 'send');
  // The chat below opens as a stranger's, and this answer with `join_flag` 1 is what makes the
  // user a member.
  vi.spyOn(cornerAction, 'doGetCornerInfo').mockResolvedValue(
    new ApiResponse(0, '', { gid: 3001, corner_id: '3001', room_id: 'entries', join_flag: 1 }),
  );
  open(3001, JoinFlag.stranger);
  // Checked in the same turn as the opening, before the answer can have arrived. Announcing then
  // would be too early.
  expect(announced).not.toHaveBeenCalled();
  await until(() => expect(announced.mock.calls.map(([type, target]) => [type, target])).toEqual([[4, 'entries']]));
  expect(world.clubs[0]?.members.get(owner)).toBe(2);
});

test('a club keeps what only a list has told of it', async () => {
  const club = new Group({ gid: 3001, relationDesc: '你关注了吧主', newMark: 1 });
  await loadClub(club);
  // The name comes from the server, while the two fields set by hand must outlast the load instead
  // of being blanked by it.
  expect([club.gname, club.relationDesc, club.newMark]).toEqual([world.clubs[0]?.name, '你关注了吧主', 1]);
});

test('whoever has no portrait is asked for one below his last words only', async () => {
  const { messages } = open(3001);
  Object.assign(app.currentLogonUser as UserInfo, { defaultPortrait: 1 });
  await messages.opening;
  const sender = new UserInfo({ id: owner });
  const types = () => messages.rows.map(({ type }) => type);
  for (const at of [1, 2, 3]) {
    // Messages are 400 ms apart and the suggestion is dated 100 ms after its message. The first
    // stands at 400 with its tip at 500, and the second at 800 goes above both. The old tip must
    // then vanish, so after three messages there are three texts and a single tip.
    const rcMsg = { ...sent(3001), messageId: at, messageUId: `m${at}`, sentTime: 1_800_000_000_000 + at * 400 };
    messages.onImMsgSend(new ImMessageText({ sender, rcMsg }));
    await until(() => expect(types()).toEqual(['uploadAvatarTips', ...Array(at).fill('text')]));
  }
});

test('whoever opens his club’s chat while answers get lost is what he is there all the same', async () => {
  vi.useFakeTimers();
  // Registered before anything can fail, so real timers come back for later tests in any case.
  onTestFinished(() => void vi.useRealTimers());
  const lost = new ApiResponse(-1);
  // Each of the four requests fails once only. Later calls reach the sandbox again, so the
  // expected facts can come from repeated requests alone.
  vi.spyOn(blindBarAction, 'isMember').mockResolvedValueOnce(lost);
  vi.spyOn(cornerAction, 'doGetGroupRole').mockResolvedValueOnce(lost);
  vi.spyOn(blindBarAction, 'queryGroupMemberJoinCount').mockResolvedValueOnce(lost);
  vi.spyOn(cornerAction, 'doGetCornerInfo').mockResolvedValueOnce(lost);
  const about = open(3001).part(ClubChat);
  // Lets two seconds of retry delays pass at once, and the async form also gives promises between
  // the timers a chance to settle.
  await vi.advanceTimersByTimeAsync(2000);
  const look = () => [about?.isManager, about?.roles.get(owner), myClub.myCornerRole, about?.club.gname];
  await until(() => expect(look()).toEqual([true, 2, 2, world.clubs[0]?.name]));
});
