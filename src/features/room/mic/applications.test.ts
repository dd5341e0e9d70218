/*
 * Drives `Applications` through the applicant list of a test room, on faked time. `ask` and
 * `removeUserById` change the list, the card hears of it as a listener, and `shown` tells who is
 * on it, or undefined while it is away or sliding out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';
import type { RoomController } from '../room_controller';
import { testRoom } from '../test_room';
import { Applications } from './applications';

let card: Applications;
let room: RoomController;
const letIn = vi.fn(async (_user: UserInfo) => true);
const applicants = () => room.requestJoinLiveUsersController;
const ask = (...ids: number[]) => {
  for (const id of ids) applicants().onUserRequestJoinLiveInRoom(new UserInfo({ id, gender: 1 }), false);
};
const shown = () => (card.isOut ? card.currentUser?.id : undefined);
const pass = (ms: number) => vi.advanceTimersByTime(ms);

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(AudioUtil, 'playJoinLiveRequestSFX').mockReturnValue();
  room = testRoom({ roomId: 'r1' });
  card = new Applications(applicants(), letIn).begin();
});
afterEach(() => card.end());

test('one after the other, each for twenty seconds', () => {
  ask(1, 2, 3, 2);
  const seen: (number | undefined)[] = [];
  // A turn is 19,600 ms out and 400 ms sliding away, so looks at 0, 20 and 40 seconds find 1, 2
  // and 3. The second request of 2 adds no turn, as he is already waiting.
  for (let i = 0; i < 5; i++) {
    seen.push(shown());
    pass(20_000);
  }
  expect(seen).toEqual([1, 2, 3, undefined, undefined]);
  ask(4);
  expect(shown()).toBe(4);
});

test('whoever gives up is taken away, or never comes', () => {
  ask(1, 2, 3);
  // He is still waiting, so he is dropped from the queue and the card stays as it is.
  applicants().removeUserById(2);
  expect(shown()).toBe(1);
  applicants().removeUserById(1);
  expect(shown()).toBeUndefined();
  pass(400);
  expect(shown()).toBe(3);
  card.pullBack(); // put away, not refused
  pass(400);
  expect([shown(), applicants().requestUsers.map(({ user }) => user.id)]).toEqual([undefined, [3]]);
  expect(card.currentUser).toBeUndefined(); // no button stays behind the edge
});

test('a second tap accepts nobody else', async () => {
  ask(1, 2);
  // The card has moved on to 2 before this returns true. `Applications` compares the applicant
  // again after waiting, and so doesn't pull back the card of 2.
  letIn.mockImplementationOnce(async (user) => {
    applicants().removeUserById(user.id);
    pass(400); // the next one is there already
    await Promise.resolve();
    return true;
  });
  await Promise.all([card.accept.run(), card.accept.run()]);
  expect([letIn.mock.calls.length, shown()]).toEqual([1, 2]);
  letIn.mockResolvedValueOnce(false); // no seat is free: the application stays in the list
  await card.accept.run();
  expect(shown()).toBe(2);
});
