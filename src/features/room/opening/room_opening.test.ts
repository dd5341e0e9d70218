/*
 * Drives `RoomOpening` from the first request to the moment of entering, with faked steps in place
 * of a server. `create` hands out the queued `answers` one by one and notes each way of asking in
 * `asked`, while `enter` counts in `entered`. `answerDialogs` settles beforehand what the user
 * replies, and rooms ended through `doCloseRoom` land in `closed`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as entry from '../jump_to_room';
import { testServices } from '../test_room';
import { RoomOpening } from './room_opening';

const LIVE = { room_id: 'r1', live_id: 'l1', room_type: 'LIVE' };
const made = (code = 0) => new ApiResponse(code, '', { room: { ...LIVE, creator: { id: 7 } } });
let answers: ApiResponse[];
let asked: number[];
let entered: number;
let closed: string[];
let toast: string[];

beforeEach(() => {
  ({ toast } = testServices());
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  [answers, asked, entered, closed] = [[], [], 0, []];
  vi.spyOn(roomAction, 'doCloseRoom').mockImplementation(async (roomId) => {
    closed.push(roomId);
    return new ApiResponse(0);
  });
  vi.spyOn(roomAction, 'doGetRoomBasicInfo').mockResolvedValue(new ApiResponse(0, '', LIVE));
});

const answerDialogs = (confirmed?: boolean) => vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(confirmed);

const opening = () =>
  new RoomOpening({
    async create(recreate) {
      asked.push(recreate);
      // Once the queue is empty the server agrees, so a test lists only the refusals and notices
      // that come first.
      return answers.shift() ?? made();
    },
    async enter() {
      entered++;
    },
  }).begin();

test.each([1202, 1205])('with a notice of the kind %i, a room waits for its host', async (code) => {
  answers = [made(code)];
  answerDialogs();
  const form = opening();
  await form.open();
  expect(entered).toBe(0);
  // The second try finds the room kept in `#made`, so `create` isn't called again and `asked`
  // stays at [1].
  await form.open();
  expect([asked, entered, closed]).toEqual([[1], 1, []]);
});

test('a room that waits for its host ends if the form closes', async () => {
  answers = [made(1202)];
  answerDialogs();
  const form = opening();
  await form.open();
  form.end();
  // `forget` starts the closing without awaiting it, so the result has to be polled for.
  await vi.waitFor(() => expect([closed, entered]).toEqual([['r1'], 0]));
});

test('a host who gives up a running broadcast gets another room in its place', async () => {
  answers = [new ApiResponse(1406, '', { room_id: 'r0', live_id: 'l0' })];
  answerDialogs(false);
  await opening().open();
  // `false` turns down the way back, so the loop in `open` asks again with 2. The queue is empty
  // by then, and `made()` lets the user in.
  await vi.waitFor(() => expect([asked, entered]).toEqual([[1, 2], 1]));
});

test.each<[code: number, about: Json]>([
  [814, { unseal_info: { deduct_diamond: 0 } }],
  [1406, { room_id: 'r0', live_id: '' }],
  [1406, { room_id: 'r0', live_id: 'l0' }],
])(
  'whom the server refuses a room with %i and %o learns why, also where nothing can be done about it',
  async (code, about) => {
    // Replaces the success from `beforeEach`: the details of a running room can't be had either.
    vi.mocked(roomAction.doGetRoomBasicInfo).mockResolvedValue(new ApiResponse(-1));
    answers = [new ApiResponse(code, '暂时不能开播', about)];
    await opening().open();
    expect([toast, entered]).toEqual([['暂时不能开播'], 0]);
  },
);

test('a second tap does nothing while the first leads back to a running broadcast', async () => {
  answers = [new ApiResponse(1406, '', { room_id: 'r0', live_id: 'l0' })];
  answerDialogs(true);
  let arrive = (_: boolean) => {};
  // Stays pending until `arrive` is called, which keeps `isUnderWay` true during the second tap.
  const jump = vi.spyOn(entry, 'jumpToRoom').mockReturnValue(new Promise((done) => (arrive = done)));
  const form = opening();
  const way = form.open();
  await vi.waitFor(() => expect(jump).toHaveBeenCalled());
  await form.open();
  expect(asked).toEqual([1]);
  arrive(true);
  await way;
  expect(form.isUnderWay).toBe(false);
});
