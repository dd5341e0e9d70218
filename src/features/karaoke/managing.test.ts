/*
 * Tries out the chat room's features against mocked server calls, on fake timers. Most tests enter
 * a room through `open`, as its owner or as a guest, drive one of its controllers and then compare
 * the state, the toasts and the notices sent to the room. The mocks read `code` and `follows` at
 * the moment of a call, so a test can change the server's mind between two steps.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { roomAction } from '#/api/room_action';
import * as alerts from '#/components/dialog/confirm_dialog';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, promptAtOnce, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toasts from '#/utils/toast/toast_util';
import { HostInfoController } from './follow_feature';
import * as prompts from './follow_prompt';

/**
 * The user is always 7. A room of owner 7 makes him its owner, a room of owner 1 a guest.
 */
const [ME, OWNER] = [7, 1];
const TOPICS = [1, 2].map((id) => ({ id, topic: `topic ${id}` }));
let toast: string[];
/** How the server answers what changes something. */
let code: number;
/**
 * What the server says when asked whether the user follows the room.
 */
let follows: boolean;

beforeEach(() => {
  vi.useFakeTimers();
  // Makes whatever is drawn by chance the same in each run. The topic test counts on topic 1, the
  // first of the two.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, nick: '我', session: 's' });
  testPhone();
  testServices();
  [toast, code, follows] = [[], 0, false];
  // Held by the class, so it outlives a room and would carry over from one test to the next.
  HostInfoController.attentionTipsRoomList.clear();
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void toast.push(String(text)));
  vi.spyOn(chatRoomAction, 'doGetChatRoomConfig').mockResolvedValue(
    new ApiResponse(0, '', { bgimg: [], topic: TOPICS }),
  );
  // The room starts with topic 2, so that a change to topic 1 can be seen.
  const record = { slots: {}, game_type: 'chat', topic: TOPICS[1] };
  vi.spyOn(chatRoomAction, 'doGetChatRoomInfo').mockImplementation(async () => new ApiResponse(0, '', record));
  vi.spyOn(chatRoomAction, 'doGetIsFollow').mockImplementation(
    async () => new ApiResponse(0, '', { is_follow: follows }),
  );
  // Any code but 0 brings a message, which the tests look for among the toasts.
  const answer = async () => new ApiResponse(code, code ? '不行' : '');
  vi.spyOn(chatRoomAction, 'doSetChatRoomTopic').mockImplementation(answer);
  vi.spyOn(chatRoomAction, 'doFollowCurrentRoom').mockImplementation(answer);
  vi.spyOn(auctionAction, 'doSwitchGame').mockImplementation(answer);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/**
 * Enters a chat room of this owner and lets 10 ms pass, so that the mocked answers arrive. `told`
 * records notices from then on; what was sent while entering isn't in it.
 */
async function open(owner: number) {
  const about = { owner, roomType: 'ROOMCHAT', hostStreamId: 'host' };
  const room = await enteredRoom(about, [], owner === ME ? 'host' : 'audience');
  await vi.advanceTimersByTimeAsync(10);
  const { chatRoom } = room;
  if (!chatRoom) throw new Error('no chat room');
  const told = vi.spyOn(room.sending, 'sendActivityCtrlMsg').mockResolvedValue(true as never);
  return { room, chatRoom, told };
}

test('the topic that is proposed when its bubble closes holds, once', async () => {
  const { chatRoom, told } = await open(ME);
  const { topics } = chatRoom;
  topics.handleSetTopicSelectWrapStatus(false); // it isn't open
  // The first round is refused, which gives the toast and leaves the topic. The second sets topic
  // 1. The third asks for nothing, as topic 1 holds already, hence two requests and one notice.
  for (const answer of [500, 0, 0]) {
    code = answer;
    topics.handleSetTopicSelectWrapStatus(true);
    topics.handleSetTopicSelectWrapStatus(false);
    await vi.advanceTimersByTimeAsync(10);
  }
  expect(chatRoom.topic?.topic).toBe('topic 1');
  expect(told.mock.calls).toEqual([['房主我切换了本房间的话题为: topic 1']]);
  expect(chatRoomAction.doSetChatRoomTopic).toHaveBeenCalledTimes(2);
  expect(toast).toEqual(['不行']);
});

test('who has people sing on a slow line sees that it is under way', async () => {
  const { chatRoom } = await open(ME);
  vi.spyOn(alerts, 'showConfirmDialog').mockResolvedValue(true);
  // The answer takes 2 s. After 1.5 s the room is still in chat mode with the progress sign up;
  // after 3 s both have changed.
  const slowly = () => new Promise<ApiResponse>((done) => setTimeout(() => done(new ApiResponse(0)), 2000));
  vi.mocked(auctionAction.doSwitchGame).mockImplementation(slowly);
  // Not awaited, since the answer comes only when the fake clock is moved on below.
  void chatRoom.modes.handleSwitchChatRoomType('ktv');
  await vi.advanceTimersByTimeAsync(1500);
  expect([chatRoom.isKtv, ShowProgressHud.isAwaited]).toEqual([false, true]);
  await vi.advanceTimersByTimeAsync(1500);
  expect([chatRoom.isKtv, ShowProgressHud.isAwaited]).toEqual([true, false]);
});

test('a guest changes no topic', async () => {
  const { topics } = (await open(OWNER)).chatRoom;
  // The refusal comes on opening, with its toast. The bubble stays shut, so closing it proposes
  // nothing.
  topics.handleSetTopicSelectWrapStatus(true);
  topics.handleSetTopicSelectWrapStatus(false);
  expect(topics.showTopicSelectWrap).toBe(false);
  expect(chatRoomAction.doSetChatRoomTopic).not.toHaveBeenCalled();
  expect(toast).toEqual(['仅房主或者管理员可以修改话题哦～']);
});

test('whoever was made a manager unheard is known as one once he is looked at', async () => {
  const { chatRoom } = await open(ME);
  const [guest, other] = [new UserInfo({ id: 8 }), new UserInfo({ id: 9 })];
  // The id gives the error code: 8 - 8 = 0 makes the guest a manager, 9 - 8 = 1 says that the
  // other isn't one.
  vi.spyOn(roomAction, 'checkUserIsChatRoomAdmin').mockImplementation(async (_room, id) => new ApiResponse(id - 8));
  for (const user of [guest, other]) await chatRoom.managers.confirm(user);
  expect(chatRoom.hostList).toEqual([guest]);
});

// After the name: the mode asked for, the choice in the dialog, the server's code, the mode that
// results, the toasts and the number of notices. The room starts in chat mode each time.
test.each([
  ['is said to be so already', 'chat', true, 0, 'chat', ['你已在当前模式了'], 0],
  ['changes for all', 'ktv', true, 0, 'ktv', [], 1],
  ['stays where he thinks better of it', 'ktv', false, 0, 'chat', [], 0],
  ['stays where the server refuses', 'ktv', true, 500, 'chat', ['不行'], 0],
] as const)('the mode %s', async (_what, wanted, choice, answer, mode, said, notices) => {
  vi.spyOn(alerts, 'showConfirmDialog').mockResolvedValue(choice);
  const { chatRoom, told } = await open(ME);
  code = answer;
  await chatRoom.modes.handleSwitchChatRoomType(wanted);
  expect([chatRoom.gameType, toast]).toEqual([mode, said]);
  expect(told).toHaveBeenCalledTimes(notices);
});

// After the name: the room's owner, whether the user follows it, and how often he is asked in two
// visits together.
test.each([
  ['once, whoever comes back', OWNER, false, 1],
  ['not at all who follows it already', OWNER, true, 0],
  ['not at all its owner', ME, false, 0],
])('a room asks to be followed %s', async (_who, owner, isFollowing, times) => {
  follows = isFollowing;
  const ask = vi.spyOn(prompts, 'showAttentionRoom').mockResolvedValue(undefined);
  for (let visit = 0; visit < 2; visit++) {
    await open(owner);
    promptAtOnce();
    await vi.advanceTimersByTimeAsync(40_000);
    await RoomAgent.leaveAllRoom();
  }
  expect(ask).toHaveBeenCalledTimes(times);
});

test('an invitation to the mic that isn’t delivered doesn’t count as sent', async () => {
  const { room, chatRoom } = await open(ME);
  // Nothing came back for the message, which has to end as false: the list of listeners tracks an
  // invitation only on a true result.
  vi.spyOn(room.sending, 'tellUser').mockResolvedValue(null);
  expect(await chatRoom.invitations.sendInviteLiveRequest(new UserInfo({ id: 8 }))).toBe(false);
});

test('whoever follows a room isn’t asked to, although the first answer about it was lost', async () => {
  follows = true;
  // Only the first answer fails. Later calls fall back to the mock from `beforeEach`, which says
  // that he follows.
  vi.mocked(chatRoomAction.doGetIsFollow).mockResolvedValueOnce(new ApiResponse(-1));
  const ask = vi.spyOn(prompts, 'showAttentionRoom').mockResolvedValue(undefined);
  const { chatRoom } = await open(OWNER);
  promptAtOnce();
  // Neither true nor false as long as nothing is known. The right answer has to come within the 40
  // s below.
  expect(chatRoom.hostInfo.attentionStatus).toBeUndefined();
  await vi.advanceTimersByTimeAsync(40_000);
  expect([chatRoom.hostInfo.attentionStatus, ask.mock.calls.length]).toEqual([true, 0]);
});

test('whoever follows the room is announced, and whoever ends it is not', async () => {
  const { chatRoom, told } = await open(OWNER);
  const { hostInfo } = chatRoom;
  // The server's code, what is asked for, and the status afterwards. A refused follow leaves the
  // status at false.
  for (const [answer, follow, expected] of [
    [500, true, false],
    [0, true, true],
    [0, false, false],
  ] as const) {
    code = answer;
    await hostInfo.set(follow);
    expect(hostInfo.attentionStatus).toBe(expected);
  }
  expect(told.mock.calls).toEqual([['我关注了房间']]);
  expect(toast).toEqual(['不行', '关注成功', '取消关注成功']);
});
