/*
 * Runs a `ProfileRelation` together with its page state against the sandbox world, and checks what
 * the buttons and events do to its flags. `look` builds the two controllers, waits until the
 * relation is known and ends both with the test. A test chooses its user with
 * `as(world.settle(...))` before calling `look`, since the pages start their requests as soon as
 * they begin. Toasts, the jump to the chat and the sending of messages are replaced, and the words
 * of greetings land in `sent`.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindAction } from '#/api/blind_action';
import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { emiter } from '#/base/events';
import { jumpUtil } from '#/components/open_person';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { ProfileRelation } from './profile_relation';
import { UserDataPageState } from './user_data_state';

const SHE = 100021;
const HOST = 100001;
/**
 * Emptied before each test, so a length of 1 means one message within that test.
 */
let sent: string[];

beforeEach(() => {
  sent = [];
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(jumpUtil, 'jumpToImScreenPage').mockResolvedValue(undefined);
  vi.spyOn(RandomCustomMessage, 'sendRandomMessage').mockImplementation(async (uid, words) => {
    RandomCustomMessage.unsaid.delete(uid ?? 0);
    // `push` returns the new length, which is at least 1, so the replaced sender reports success
    // for each message.
    return !!sent.push(words);
  });
});

async function look(uid: number, fromPage = '', newer?: Promise<UserInfo | undefined>) {
  const userInfo = new UserInfo({ id: uid, nick: 'TA' });
  const page = new UserDataPageState({ userInfo, newer, fromPage, token: '', enter: '', needBack: false }).begin();
  const relation = new ProfileRelation(page, () => {}).begin();
  // The relation reads from the page, so it ends first.
  onTestFinished(() => {
    relation.end();
    page.end();
  });
  // `waitFor` gives up after one second by default, which is before the relation's own timer of
  // 1500 ms. So `look` succeeds through the server's answer and not through the timer.
  await vi.waitFor(() => expect(relation.isKnown).toBe(true));
  return { page, relation };
}

test('whoever was greeted can be written to, and gets one greeting', async () => {
  as(world.settle('新来的'));
  const { page, relation } = await look(SHE);
  // The rows must be there before the greeting: `every` further down is true for an empty list and
  // would then prove nothing.
  await vi.waitFor(() => expect(page.moments.rows.length).toBeGreaterThan(0));
  expect([relation.mayWrite, relation.isFollowed]).toEqual([false, false]);
  // Started together, like a double tap. Both promises must settle, yet one message goes out and
  // the chat opens once.
  await Promise.all([relation.greet.run(''), relation.greet.run('')]);
  expect([relation.mayWrite, sent.length]).toEqual([true, 1]);
  expect(page.moments.rows.every(({ user }) => user?.isLike === 1)).toBe(true);
  expect(jumpUtil.jumpToImScreenPage).toHaveBeenCalledTimes(1);

  // The new relation starts with `mayWrite` false, so the true it shows comes from its own load,
  // not from the first page.
  const again = await look(SHE);
  expect(again.relation.mayWrite).toBe(true);
  await again.relation.greet.run('你好'); // as if it hadn't been known
  expect(sent).toHaveLength(1);
  expect(jumpUtil.jumpToImScreenPage).toHaveBeenCalledTimes(1); // own words are typed in a chat
});

test('follows show on every open page of the same person', async () => {
  as(world.settle('新来的'));
  const [first, second, other] = [await look(SHE), await look(SHE), await look(HOST)];
  // `follow` sets no flag itself. The pages change through the `user.followed` event, which each
  // compares with its own person, so the page of `HOST` stays as it was.
  await first.relation.follow.run();
  expect([first, second, other].map(({ relation }) => relation.isFollowed)).toEqual([true, true, false]);
  await second.relation.unfollow();
  expect(first.relation.isFollowed).toBe(false);
});

test('a gift that makes the two close friends ends the offer to follow on the page below the chat', async () => {
  const me = as(world.settle('新来的'));
  const { relation } = await look(SHE);
  // The follow is put straight into the world instead of being made with the button; the event
  // then makes the page load the relation again.
  world.follows.set(me.id, SHE);
  emiter.emit('refresh_my_friends_list', SHE);
  await vi.waitFor(() => expect(relation.isFollowed).toBe(true));
});

test('a page whose first answer was lost asks once more who its user is', async () => {
  as(world.settle('新来的'));
  // A record that resolves to undefined stands for the lost answer. Without a second request the
  // nick would stay 'TA', as `look` set it.
  const { page } = await look(SHE, '', Promise.resolve(undefined));
  await vi.waitFor(() => expect(page.userInfo.nick).toBe(world.people.get(SHE)?.nick));
});

// With `is_first` 1 the fixed sentence is sent in place of the typed words, with 0 nothing is
// sent, and after a failed check the typed words go out. In all three cases the like is stored and
// the user may write.
test.each([
  ['the first time', new ApiResponse(0, '', { is_first: 1 }), ['看到你的征婚卡，觉得很合适，可以认识你一下吗？']],
  ['later', new ApiResponse(0, '', { is_first: 0 }), []],
  ['when nobody knows', new ApiResponse(-1), ['你好']],
])('from a marriage card %s', async (_, answer, words) => {
  const { id } = as(world.settle('新来的'));
  vi.spyOn(blindAction, 'checkFirstBlindDateCard').mockResolvedValue(answer);
  const { relation } = await look(SHE, 'blind_date_card');
  await relation.greet.run('你好');
  expect([relation.mayWrite, sent, world.likes.has(id, SHE)]).toEqual([true, words, true]);
});

test('the way into a room goes when the room has ended', async () => {
  as(world.settle('新来的'));
  const host = world.settle('红娘', 1, 1);
  const room = world.rooms.open(host.id, 'LIVE', {});
  // The promise runs its callback at once, so `tell` is already the resolver when `look` gets the
  // promise.
  let tell = (_: UserInfo) => {};
  const { page } = await look(host.id, '', new Promise((done) => (tell = done)));
  // The live state has to be on the page before the later record arrives; otherwise the test
  // couldn't show that a record without one leaves it in place.
  await vi.waitFor(() => expect(page.userInfo.liveinfo?.state).toBe(1));
  tell(new UserInfo({ id: host.id, nick: '红娘' })); // a record that comes later and doesn't say
  await vi.waitFor(() => expect(page.userInfo.nick).toBe('红娘'));
  expect(page.userInfo.liveinfo?.state).toBe(1);
  world.rooms.close(room.id);
  await page.loadLiveState();
  expect(page.userInfo.liveinfo?.state).toBe(0);
});

test.each([
  ['she is proposed', new ApiResponse(0, '', {}), true],
  ['they talk already', new ApiResponse(0, '', { uid: SHE }), false],
  ['nobody knows', new ApiResponse(-1), false],
])('a greeting that begins a paid talk is offered only where the server says so: %s', async (_, answer, isProposed) => {
  as(world.settle('新来的'));
  const asked = vi.spyOn(chatMakeFriendsAction, 'getActivityInfo').mockResolvedValue(answer);
  const { relation } = await look(SHE, 'chat_make_friends');
  // `isProposed` is false from the start, so the two rows that expect false could pass before any
  // answer. Hence the test waits for the request and then for its result before it looks at the
  // flag.
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  await asked.mock.results[0]?.value;
  await Promise.resolve();
  await vi.waitFor(() => expect(relation.isProposed).toBe(isProposed));
});
