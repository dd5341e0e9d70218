import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindBarAction } from '#/api/blind_bar_action';
import { cornerAction } from '#/api/corner_action';
import { groupAction } from '#/api/group_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { forgetQuestions } from '#/base/learn';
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
import { learnClub } from './club_facts';
import { CornerManager } from './club_manager';
import { loseClub, quit } from './membership';
import { loadMyClub } from './my_club';

const [owner, member] = [100001, 100023]; // 红娘晓月 has the first club
const clubs = CornerManager.instance;
const app = Dadavav.instance;
const until = (check: () => void) => vi.waitFor(check, { interval: 5 });

/** What the chat rooms of clubs were told, and by which way. */
let said: string[];
let status: number;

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
  for (const chat of chats.splice(0).reverse()) chat.end();
  registry.clear();
  clubs.clear();
  app.forgetUser();
});

const chats: ChatController[] = [];
function open(gid: number, joinFlag = JoinFlag.member) {
  const group = new Group({ gid, cornerId: String(gid), joinFlag });
  const chat = new ChatController({ kind: 'club', group }).begin();
  chats.push(chat);
  return chat;
}
const sent = (gid: number): ImMessage => ({
  ...{ conversationType: 3, targetId: String(gid), messageId: 1, messageUId: `u${gid}`, objectName: 'RC:TxtMsg' },
  ...{ messageDirection: 1, senderUserId: String(owner), sentTime: 1, sentStatus: 30, receivedStatus: 0 },
  content: new TextMessage('在吗'),
});

test('of two chats on each other, the upper one has the user, and what is said stays in its club', async () => {
  const [lower, upper] = [open(3001), open(3002)];
  await until(() => expect(said).toEqual(['quit 3001', 'join 3002']));
  const tell = (chat: ChatController, gid: number) =>
    chat.tell('onSent', { rcMsg: sent(gid), type: 'text', sender: new UserInfo({ id: owner }) } as never);
  tell(lower, 3001);
  tell(upper, 3002);
  await until(() => expect(said.slice(2)).toEqual(['words to 3002']));
  upper.end();
  await until(() => expect(said.slice(3)).toEqual(['quit 3002', 'join 3001']));
  expect([app.currentImScreenGroup?.gid, app.myCorner?.gid]).toEqual([3001, 3001]);
  lower.end();
  expect([said.at(-1), app.currentImScreenGroup]).toEqual(['quit 3001', undefined]);
});

test('a room waits for the connection, and nobody enters one whose chat has closed meanwhile', async () => {
  status = ConnectionStatus.Connecting;
  open(3001).end();
  open(3002);
  await until(() => expect(agent.cornerChatRoomId).toBe('3002'));
  status = ConnectionStatus.Connected;
  SdkAdapter.slots.rejoinPendingCornerChatRoom?.();
  await until(() => expect(said.filter((one) => one.startsWith('join'))).toEqual(['join 3002']));
});

test('whoever has no role in a club doesn’t keep that of the last one', async () => {
  const first = open(3001);
  await until(() => expect([app.myCornerRole, first.part(ClubChat)?.isManager]).toEqual([2, true]));
  first.end();
  const second = open(3002, JoinFlag.member);
  expect([app.myCorner?.gid, app.myCornerRole]).toEqual([3002, 0]);
  await until(() => expect(second.about.group?.joinFlag).toBe(JoinFlag.stranger)); // the server knows better
});

test('a host can share her room with her club also where the first answer about it is lost', async () => {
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
  emiter.off('enter_corner_msg', greeted);
  expect(greeted.mock.calls).toEqual([[sender]]);
});

test('earlier messages count as fetched only once the server has answered', async () => {
  const ask = vi.spyOn(imClient, 'getRemoteHistory').mockResolvedValue({ code: 30001, messages: null });
  const chat = open(3005);
  await chat.messages.opening;
  expect(getLoadCornerDataStatus(3005)).toBe(false);
  chat.end();
  ask.mockResolvedValue({ code: 0, messages: Array.from({ length: 20 }, () => sent(3005)) });
  ask.mockClear();
  await open(3005).messages.opening;
  expect([getLoadCornerDataStatus(3005), ask.mock.calls.length]).toEqual([true, 3]);
});

test('whoever opens a club for the first time finds what was said there before a member’s app has filled it', async () => {
  const told = { ...sent(3008), objectName: 'QV:GroupCtrlMsgPC' };
  const history = [...Array(100).fill(told), ...Array(10).fill(sent(3008))];
  const ask = vi.spyOn(imClient, 'getRemoteHistory');
  ask.mockImplementation(async (_type, _gid, _before, count) => ({ code: 0, messages: history.splice(0, count) }));
  await open(3008).messages.opening;
  expect(history).toEqual([]);
});

test('a slow server keeps nobody from what his phone has kept, and what it tells comes in later', async () => {
  const at = (messageId: number) => ({ ...sent(3006), messageId, messageUId: `m${messageId}`, sentTime: messageId });
  let stored = [at(9)];
  let answer = () => {};
  vi.spyOn(imClient, 'getHistory').mockImplementation(async () => stored);
  vi.spyOn(imClient, 'getRemoteHistory').mockReturnValue(
    new Promise((done) => {
      answer = () => done({ code: 0, messages: [at(8)] });
    }),
  );
  const { messages } = open(3006);
  const times = () => messages.rows.map(({ sentTimestamp }) => sentTimestamp);
  await messages.opening;
  expect(times()).toEqual([9]);
  stored = [at(9), at(8)];
  answer();
  await until(() => expect(times()).toEqual([9, 8]));
});

test('the next user’s clubs are loaded while those of the last one still are', async () => {
  const loads: ((answer: ApiResponse) => void)[] = [];
  vi.spyOn(blindBarAction, 'getMyBlindDateBar').mockImplementation(() => new Promise((answer) => loads.push(answer)));
  const list = (gid: number, has_more = 0) => new ApiResponse(0, '', { list: [{ gid }], has_more });
  void clubs.loadCornerList();
  void clubs.loadCornerList();
  clubs.clear();
  forgetQuestions();
  as({ id: member });
  const loading = clubs.loadCornerList();
  expect(loads).toHaveLength(2);
  loads[0]?.(list(1));
  loads[1]?.(list(2, 1));
  await until(() => expect(loads).toHaveLength(3));
  loads[2]?.(new ApiResponse(-1));
  await loading;
  expect(clubs.cornerList.map(({ gid }) => gid)).toEqual([2]);
});

test('a club that the user leaves while all of them load is not his any more', async () => {
  const loading = clubs.loadCornerList();
  clubs.removeCorner(3001);
  await loading;
  expect(clubs.getCorner(3001)).toBeUndefined();
});

test.each([
  [0, false],
  [500, true],
])('whose wish to leave a club is answered with %i is a member as the server tells', async (code, isMember) => {
  const me = world.settle(`新来的${code}`);
  world.clubs.find(({ gid }) => gid === 3001)?.members.set(me.id, 0);
  as(me);
  await clubs.loadCornerList();
  const club = clubs.getCorner(3001) as Group;
  vi.spyOn(groupAction, 'doQuit').mockResolvedValue(new ApiResponse(code));
  await quit(club);
  expect(!!clubs.getCorner(3001)).toBe(isMember);
});

test('nothing is left of a club that has thrown the user out, and of others everything', async () => {
  await clubs.loadCornerList();
  const club = clubs.getCorner(3001) as Group;
  app.myCorner = club;
  app.myCornerRole = 1;
  loseClub(3002);
  expect([app.myCorner, app.myCornerRole]).toEqual([club, 1]);
  loseClub(3001);
  expect([clubs.getCorner(3001), club.joinFlag, app.myCorner, app.myCornerRole]).toEqual([undefined, 0, undefined, 0]);
});

const ofClub = { target_group: new Group({ gid: 3001 }) };

test.each<[what: string, open: () => unknown, goOn: () => unknown, left: string[]]>([
  ['reads there', () => nav.push('/corner_screen', ofClub), () => {}, ['/index']],
  [
    'looks at something else by then',
    () => nav.push('/corner_screen', ofClub),
    () => nav.push('/about'),
    ['/index', '/about'],
  ],
  ['reads there over a room', () => showSheet(null, { args: ofClub }), () => {}, ['/index']],
  [
    'reports somebody over a room',
    () => showSheet(null, { args: ofClub }),
    () => nav.push('/about'),
    ['/index', '/about'],
  ],
])('whoever is thrown out while he %s', (_, open, goOn, left) => {
  const blank = { view: () => null };
  openApp({ '/index': blank, '/corner_screen': blank, '/about': blank }, '/index');
  void open();
  void showSheet(null); // somebody's card
  void goOn();
  loseClub(3001);
  expect(nav.stack.map(({ name }) => name)).toEqual(left);
});

test('whoever leaves a club from a sheet over a room is back in the room', async () => {
  const blank = { view: () => null };
  openApp({ '/index': blank, '/live_room': blank }, '/index');
  void pushBare('/live_room');
  void showSheet(null);
  vi.spyOn(groupAction, 'doQuit').mockResolvedValue(new ApiResponse(0));
  await quit(new Group({ gid: 3001 }));
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index', '/live_room']);
});

test('a member who isn’t known as one yet is announced as soon as he is', async () => {
  const announced = vi.spyOn(imClient, 'send');
  vi.spyOn(cornerAction, 'doGetCornerInfo').mockResolvedValue(
    new ApiResponse(0, '', { gid: 3001, corner_id: '3001', room_id: 'entries', join_flag: 1 }),
  );
  open(3001, JoinFlag.stranger);
  expect(announced).not.toHaveBeenCalled();
  await until(() => expect(announced.mock.calls.map(([type, target]) => [type, target])).toEqual([[4, 'entries']]));
  expect(world.clubs[0]?.members.get(owner)).toBe(2);
});

test('whoever is let in while he reads a club’s chat is a member there, too', async () => {
  const { id } = as({ id: world.settle('新人').id });
  const [home] = world.clubs as [(typeof world.clubs)[0]];
  const { about } = open(home.gid, JoinFlag.stranger);
  await until(() => expect(about.group?.gname).toBe(home.name));
  home.members.set(id, 0);
  emiter.emit('corner-status-changed', home.gid);
  await until(() => expect(about.group?.joinFlag).toBe(JoinFlag.member));
});

test('a club keeps what only a list has told of it', async () => {
  const club = new Group({ gid: 3001, relationDesc: '你关注了吧主', newMark: 1 });
  await learnClub(club);
  expect([club.gname, club.relationDesc, club.newMark]).toEqual([world.clubs[0]?.name, '你关注了吧主', 1]);
});

test('whoever has no portrait is asked for one below his last words only, however quickly he writes', async () => {
  const { messages } = open(3001);
  Object.assign(app.currentLogonUser as UserInfo, { defaultPortrait: 1 });
  await messages.opening;
  const sender = new UserInfo({ id: owner });
  for (const at of [1, 2, 3]) {
    const rcMsg = { ...sent(3001), messageId: at, messageUId: `m${at}`, sentTime: 1_800_000_000_000 + at * 400 };
    messages.onImMsgSend(new ImMessageText({ sender, rcMsg }));
  }
  const types = () => messages.rows.map(({ type }) => type);
  await until(() => expect(types()).toEqual(['uploadAvatarTips', 'text', 'text', 'text']));
});

test('whoever opens his club’s chat while answers get lost is what he is there all the same', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const lost = new ApiResponse(-1);
  vi.spyOn(blindBarAction, 'isMember').mockResolvedValueOnce(lost);
  vi.spyOn(cornerAction, 'doGetGroupRole').mockResolvedValueOnce(lost);
  vi.spyOn(blindBarAction, 'queryGroupMemberJoinCount').mockResolvedValueOnce(lost);
  vi.spyOn(cornerAction, 'doGetCornerInfo').mockResolvedValueOnce(lost);
  const about = open(3001).part(ClubChat);
  await vi.advanceTimersByTimeAsync(2000);
  const look = () => [about?.isManager, about?.roles.get(owner), app.myCornerRole, about?.club.gname];
  await until(() => expect(look()).toEqual([true, 2, 2, world.clubs[0]?.name]));
});
