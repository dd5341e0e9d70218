/*
 * Runs the host's invitation lists in an entered room, with the list and invite requests mocked.
 * `open` fills the recommended and the group list with the same users and sets the quota; the
 * tests then invite one user or many and compare cool-downs, batch sizes, quota, toasts and
 * statistics. Time is fake, and the server's clock runs an hour ahead of the phone's, so a mix-up
 * of the two shows in the cool-downs.
 */
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { RoomAgent } from '../room_agent';
import { enteredRoom, testServices } from '../test_room';
import type { RoomHostInviteListController } from './host_invite_lists';

const HOST = 7;
const answer = (data: Json, code = 0) => new ApiResponse(code, code ? '今天邀请太多了' : undefined, data);
let services: ReturnType<typeof testServices>;
let submit: MockInstance<typeof roomAction.doSendInviteBatch>;

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: HOST, session: 's' });
  Dadavav.instance.setServerTimestamp(Date.now() / 1000 + 3600); // the phone's clock is an hour late
  services = testServices();
  submit = vi.spyOn(roomAction, 'doSendInviteBatch');
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  // `Dadavav.instance` outlives the test, so the hour's difference is taken out again.
  Dadavav.instance.setServerTimestamp(Date.now() / 1000);
  Dadavav.instance.currentLogonUser = undefined;
});

async function open(users: Json[], quota = 100) {
  const page = { users, has_more: 0, surplus_amount: quota, upper_limit: 100 };
  vi.spyOn(roomAction, 'doGetRecommendRoomInviteUsers').mockResolvedValue(answer(page));
  vi.spyOn(roomAction, 'doGetFansInviteUsers').mockResolvedValue(answer(page));
  const room = await enteredRoom({ owner: HOST }, [], 'host');
  const people = room.roomHostInviteListController;
  // The quota is 0 until the recommended list has been answered, and without it `recommend`
  // invitations are refused.
  await Promise.all([people.lists.recommend.refresh(), people.lists.group.refresh()]);
  return { room, people };
}
const some = (count: number, about: Json = {}) =>
  Array.from({ length: count }, (_, i) => ({ id: 100 + i, nick: `N${i}`, gender: 1, alinestatus: 0, ...about }));
/**
 * Read from the group list, though some tests invite from another: cool-downs are kept by user id,
 * not by list.
 */
const coolDowns = (people: RoomHostInviteListController) =>
  people.lists.group.rows.map((user) => Math.ceil(people.getCoolDown(user) / 1000));
/**
 * The size of each batch sent to the server. Users in the room get a room message instead and
 * don't appear here.
 */
const invited = () => submit.mock.calls.map(([, uids]) => uids.length);

test('whoever was invited rests, by the server’s clock and on every list', async () => {
  const { room, people } = await open(some(3));
  const ends = Dadavav.instance.getServerTimestampInMilliseconds() + 45_000;
  submit.mockResolvedValue(answer({ invite_cool: { 100: ends } }));
  room.onlineUsersController.addOnlineUser(new UserInfo({ id: 101 }));
  for (const user of people.lists.recommend.rows) await people.invitation.run(user, 'recommend');
  // User 100 rests until the server's deadline, 101 for the fixed 120 s of a room message, and 102
  // not at all, as the answer names no deadline for him. Only the two requests to the server use
  // up quota: 100 - 2 = 98.
  expect([coolDowns(people), invited(), people.activeInviteLeftCount]).toEqual([[45, 120, 0], [1, 1], 98]);
  await vi.advanceTimersByTimeAsync(46_000);
  expect(coolDowns(people)).toEqual([0, 74, 0]);
});

test.each([
  [
    'one',
    (people: RoomHostInviteListController) =>
      people.invitation.run(people.lists.recommend.rows[0] as UserInfo, 'recommend'),
    undefined,
  ],
  ['many', (people: RoomHostInviteListController) => people.inviteByOneKey('recommend'), 0],
])('refused by the server, %s: nobody counts as invited', async (_what, invite, count) => {
  const { people } = await open(some(3));
  submit.mockResolvedValue(answer({}, 500));
  expect(await invite(people)).toBe(count);
  // A refusal returns before any cool-down is set or the quota is lowered.
  expect([coolDowns(people), people.activeInviteLeftCount]).toEqual([[0, 0, 0], 100]);
  expect(services.toast).toEqual(['今天邀请太多了']);
});

test('the statistics hear of an invitation also where the server refuses it', async () => {
  const { people } = await open(some(1));
  const upload = vi.spyOn(maidianApi, 'upload').mockReturnValue();
  submit.mockResolvedValue(answer({}, 500));
  await people.invitation.run(people.lists.group.rows[0] as UserInfo, 'group');
  expect(upload.mock.calls.map(([event]) => event)).toEqual(['invite_send', 'invite_click_send']);
});

test('many at once: fifty at most, only those who are wanted and free, and after longer and longer waits', async () => {
  const resting = Dadavav.instance.getServerTimestampInMilliseconds() + 900_000;
  const men = some(5).map(({ id, ...man }) => ({ ...man, id: id + 500, gender: 2 }));
  // Five women who rest (100 to 104), five men (600 to 604) and 75 free women (105 to 179): the
  // first batch must skip ten users and stop at 154.
  const { people } = await open([...some(5, { invite_cool_deadline: resting }), ...men, ...some(80).slice(5)]);
  // Without deadlines in the answer the same fifty are free again in the next round.
  submit.mockResolvedValue(answer({ invite_cool: {} }));
  people.selectedFilterGender = Gender.female;
  const waits: number[] = [];
  for (let i = 0; i < 6; i++) {
    // The group list uses no quota; six rounds of fifty would exceed the 100 of `recommend`.
    expect(await people.inviteByOneKey('group')).toBe(50);
    expect(await people.inviteByOneKey('group')).toBeUndefined();
    waits.push(people.inviteByOneKeyCountDownSeconds);
    // As long as the longest wait, so each round starts with the countdown over.
    await vi.advanceTimersByTimeAsync(180_000);
  }
  // Each wait is 30 s longer than the last; the sixth would be 210 s and is cut to 180.
  expect(waits).toEqual([60, 90, 120, 150, 180, 180]);
  expect(submit.mock.calls[0]?.[1]).toEqual(Array.from({ length: 50 }, (_, i) => 105 + i));
});

test('where nobody can be invited, the countdown begins all the same', async () => {
  const { people } = await open([]);
  // The countdown starts before anybody is chosen, and an empty choice sends no request.
  expect(await people.inviteByOneKey('group')).toBe(0);
  expect([people.inviteByOneKeyCountDownSeconds, invited()]).toEqual([60, []]);
});

test('without a quota nobody is recommended any more', async () => {
  const { people } = await open(some(5), 0);
  expect(await people.inviteByOneKey('recommend')).toBeUndefined();
  await people.invitation.run(people.lists.recommend.rows[4] as UserInfo, 'recommend');
  // Both ways stop at the quota with a toast of their own, before anything is sent.
  expect([invited(), services.toast]).toEqual([[], Array(2).fill('邀请额度已用完，请等待恢复后再发送邀请')]);
});
