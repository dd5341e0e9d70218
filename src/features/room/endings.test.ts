import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { Endings } from './endings';

const done = new ApiResponse(0);
const unanswered = new ApiResponse(-1001, '请求超时');
const refused = new ApiResponse(500, '服务器内部错误');
const HOUR = 3_600_000;

/** What the server is told, by whom, and how it answers; where nothing is left here, it is content. */
let said: string[];
let answers: ApiResponse[];
let me = 0;
/** The app since its last start. */
let endings: Endings;

const hear = (what: string) => async () => {
  said.push(`${Dadavav.instance.currentLogonUser?.id} ${what}`);
  return answers.shift() ?? done;
};
const logIn = (id: number) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id, session: `s${id}` });
};
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  [said, answers, endings] = [[], [], new Endings()];
  me += 10;
  logIn(me);
  vi.spyOn(roomAction, 'doEndLink').mockImplementation(hear('leaves the mic'));
  vi.spyOn(roomAction, 'doLeaveRoom').mockImplementation(hear('leaves'));
  vi.spyOn(roomAction, 'doCloseRoom').mockImplementation(hear('closes'));
  vi.spyOn(userAction, 'doCheckUserInGroup').mockResolvedValue(done);
});

const leaveMic = () => endings.say('leaveMic', ['r', 'l', 's']);
const leave = () => endings.say('leaveRoom', ['r', 'l', 1, 0, 0, 0]);

test.each([
  ['has no answer', [unanswered, unanswered, unanswered]],
  ['is refused for a while', [refused, refused]],
])('what %s is said again, and then no more', async (_what, failures) => {
  answers = [...failures];
  await endings.say('closeRoom', ['r', 'l', me, 0]);
  await pass(HOUR);
  expect(said).toEqual(Array(failures.length + 1).fill(`${me} closes`));
  expect(vi.getTimerCount()).toBe(0);
});

test('a server that goes on refusing is left in peace', async () => {
  answers = Array(100).fill(refused);
  await leave();
  await pass(HOUR);
  expect(said).toHaveLength(10);
});

test('servers that were gone for a while know soon who has left', async () => {
  answers = Array(6).fill(unanswered);
  await leaveMic();
  await pass(40_000);
  expect(endings.isOwed('r', 'leaveMic')).toBe(false);
});

test('a room that is gone needs no second word', async () => {
  answers = [new ApiResponse(1001, '直播已结束')];
  await endings.say('closeRoom', ['r', 'l', me, 0]);
  expect(endings.isOwed('r', 'closeRoom')).toBe(false);
  await pass(HOUR);
  expect(said).toEqual([`${me} closes`]);
});

test('nothing overtakes what was said before it', async () => {
  answers = [unanswered, unanswered];
  await Promise.all([leaveMic(), leave()]);
  await pass(HOUR);
  expect(said).toEqual([...Array(3).fill(`${me} leaves the mic`), `${me} leaves`]);
});

test('it lasts through a restart, and nobody else says it', async () => {
  answers = [unanswered];
  await leave();
  vi.clearAllTimers();
  endings = new Endings();
  logIn(me + 1);
  await endings.tellAll();
  logIn(me);
  await endings.tellAll();
  await pass(HOUR);
  expect(said).toEqual([`${me} leaves`, `${me} leaves`]);
});

test('who has logged out before he could say it does so when he is back', async () => {
  logIn(me + 1);
  await endings.say('leaveMic', ['r', 'l', 's'], me);
  expect(said).toEqual([]);
  logIn(me);
  await endings.tellAll();
  expect(said).toEqual([`${me} leaves the mic`]);
});

test('whoever is there again has not left', async () => {
  answers = [unanswered];
  await leave();
  expect(endings.isOwed('r', 'leaveRoom')).toBe(true);
  await endings.takeBack('r', 'leaveRoom');
  await pass(HOUR);
  expect(said).toEqual([`${me} leaves`]);

  let answer = (_: ApiResponse) => {};
  vi.mocked(roomAction.doLeaveRoom).mockReturnValueOnce(new Promise((give) => (answer = give)));
  void leave();
  const isBack = vi.fn();
  void endings.takeBack('r', 'leaveRoom').then(isBack);
  await pass(1000);
  expect(isBack).not.toHaveBeenCalled(); // it would end his new visit
  answer(unanswered);
  await pass(HOUR);
  expect(isBack).toHaveBeenCalled();
  expect(said).toEqual([`${me} leaves`]);
});
