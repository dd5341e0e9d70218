import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { Dadavav } from '#/model/dadavav';
import { LiveRoomMsgChatText } from '#/model/live_room_msg';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { RoomController } from './room_controller';

const SECOND = 1000;
let room: RoomController;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(maidianApi, 'upload').mockImplementation(() => {});
  room = enter('LIVE');
});
afterEach(() => room.end());

const enter = (roomType: string) => new RoomController(new RoomInfo({ roomId: 'r1', roomType, owner: 1 }), 'audience');
const say = (text: string, id = 3) =>
  room.messageController.onLiveRoomMsgReceived(
    new LiveRoomMsgChatText({ fromUser: new UserInfo({ id, nick: `N${id}` }), time: 0, text }),
  );
const nameOf = (row: { type: string; text?: unknown }) => row.text ?? row.type;
/** The oldest first. */
const shown = () => room.messageController.shownRows.map(nameOf).reverse();

test.each([
  ['LIVE', ['announcement']],
  ['VOICE', ['announcement', 'roomWelcome']],
  ['SEVENFRIEND', ['announcement', 'roomWelcome']],
])('a room of the kind %s opens with %s', (kind, rows) => {
  room = enter(kind);
  vi.advanceTimersByTime(0);
  expect(shown()).toEqual(rows);
});

test('in a flood the rows are drawn once a second, and only the last ones are kept', () => {
  vi.advanceTimersByTime(SECOND);
  const redraw = vi.spyOn(room.messageController, 'update');
  for (let i = 0; i < 5000; i++) {
    say(`${i}`);
    vi.advanceTimersByTime(2);
  }
  expect(redraw.mock.calls.length).toBeLessThan(13);
  vi.advanceTimersByTime(SECOND);
  expect([shown().length, shown().at(-1)]).toEqual([2000, '4999']);
});

test('for whoever reads older rows nothing moves until he is back, or has rested for five seconds', () => {
  const { messageController: messages } = room;
  say('a');
  vi.advanceTimersByTime(SECOND);
  messages.onMessageListScroll(80);
  say('b');
  vi.advanceTimersByTime(4 * SECOND);
  messages.onMessageListScroll(120);
  vi.advanceTimersByTime(4 * SECOND);
  expect(shown().at(-1)).toBe('a');
  vi.advanceTimersByTime(SECOND);
  expect([shown().at(-1), messages.autoScroll]).toEqual(['b', true]);

  messages.onMessageListScroll(80);
  say('c');
  vi.advanceTimersByTime(SECOND);
  expect(shown().at(-1)).toBe('b');
  messages.onMessageListScroll(0);
  expect(shown().at(-1)).toBe('c');
});

test('the card of an activity floats for its time, then it stands among the rows; the latest one is on top', () => {
  const { messageController: messages } = room;
  const cards = () => messages.msgList.flatMap((row) => (row.type === 'activityTip' ? row.activity.title : []));
  messages.handleActivityMessageTip({});
  expect(messages.activityModel).toBeUndefined();
  messages.handleActivityMessageTip({ title: '一', dismiss_second: 8 });
  vi.advanceTimersByTime(3 * SECOND);
  messages.handleActivityMessageTip({ title: '二' });
  expect([cards(), messages.activityModel?.title]).toEqual([[], '二']);
  vi.advanceTimersByTime(5 * SECOND);
  expect([cards(), messages.activityModel]).toEqual([['二', '一'], undefined]);
});

test('who somebody is by now he is in all that he has said', () => {
  say('a', 3);
  say('b', 4);
  room.messageController.updateUser(new UserInfo({ id: 3, nick: '新名字' }));
  expect(room.messageController.msgList.slice(0, 2).map(({ fromUser }) => fromUser?.nick)).toEqual(['N4', '新名字']);
});

test.each([
  ['at night', 2, 1, 0],
  ['without one', 9, 0, 0],
  ['with one', 9, 1, 1],
])('a red packet falls from the sky %s', async (_when, hour, progress, count) => {
  const time = new Date(2026, 4, 20, hour).getTime();
  vi.spyOn(Dadavav.instance, 'getServerTimestampInMilliseconds').mockReturnValue(time);
  vi.spyOn(activityAction, 'doGetRewardSkyDown').mockResolvedValue(new ApiResponse(0, undefined, { progress }));
  await room.messageController.checkShowHeavenlyRedPacket();
  expect(room.messageController.msgList.filter(({ type }) => type === 'heavenlyRedPacket')).toHaveLength(count);
});
