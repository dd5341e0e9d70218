/*
 * Drives `PhoneCodeState` without its views, from the typed number to the submitted code. Time is
 * faked, and the network, the server and the toasts are spies that succeed unless a test says
 * otherwise. `open` makes the state with the host's options, `askFor` takes it through the number
 * step, and `said` gathers the words the user would see. After an action a test awaits `turn`, or
 * the answers haven't arrived yet.
 */
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { clipboard } from '#/platform/device/clipboard';
import { connectivity } from '#/platform/device/connectivity';
import * as toasts from '#/utils/toast/toast_util';
import { type PhoneCodeHost, PhoneCodeState } from './phone_code_state';

const NUMBER = '13800100021';
const sent = (id: string) => new ApiResponse(0, '', { request_id: id });
/**
 * Lets waiting promises and timers that are due run without moving the clock, so that a countdown
 * keeps its number.
 */
const turn = () => vi.advanceTimersByTimeAsync(0);

let ask: MockInstance<typeof loginAction.doGetPhoneCode>;
let said: string[];
/**
 * Both a spy to be questioned and a function that fits the host, which `vi.fn` alone wouldn't
 * promise to the compiler.
 */
let submit: MockInstance<PhoneCodeHost['submit']> & PhoneCodeHost['submit'];
let state: PhoneCodeState;

beforeEach(() => {
  vi.useFakeTimers();
  said = [];
  // Numbers its answers by the calls so far, the current one included: the first is `id 1`. That
  // shows later which request a code was submitted with.
  ask = vi.spyOn(loginAction, 'doGetPhoneCode').mockImplementation(async () => sent(`id ${ask.mock.calls.length}`));
  vi.spyOn(connectivity, 'current').mockResolvedValue('wifi');
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void said.push(String(message)));
  submit = vi.fn(async () => 'in');
  open({});
});
afterEach(() => registry.clear());

/**
 * Clears first, so that a test which opens a second state with other options doesn't leave the
 * earlier one registered beside it.
 */
function open(host: Partial<PhoneCodeHost>) {
  registry.clear();
  state = registry.put(new PhoneCodeState({ submit, ...host }));
}

/**
 * Going back first makes it usable again from the code step. The region is sent each time, so one
 * chosen by an earlier call doesn't linger.
 */
async function askFor(phone: string, region = '86') {
  state.goBack();
  emiter.emit('change-phone-code', region);
  state.typePhone(phone);
  state.next();
  await turn();
}

// Ten digits are too few for +86, and eleven that start with 2 are refused as well. Spaces and
// hyphens don't count: `138 0010-0021` is asked for as 13800100021. For +852 four digits pass, as
// just an empty number is refused there.
test.each([
  ['', '86', '请输入手机号码'],
  ['1380010002', '86', '请输入正确格式的手机号'],
  ['23800100021', '86', '请输入正确格式的手机号'],
  ['138 0010-0021', '86', undefined],
  ['', '852', '请输入手机号码'],
  ['5123', '852', undefined],
])('a code for "%s" of +%s: %s', async (phone, region, problem) => {
  await askFor(phone, region);
  expect([state.step, said]).toEqual(problem ? ['phone', [problem]] : ['code', []]);
  expect(ask.mock.calls).toEqual(problem ? [] : [[phone.replace(/\D/g, ''), region]]);
});

test('the next code can be asked for 59 seconds after the last one', async () => {
  await askFor(NUMBER);
  expect(state.retryText).toBe('重新获取(59)');
  // 59 - 58 leaves one second, in which `retry` must not ask; the count of calls stays at 1.
  await vi.advanceTimersByTimeAsync(58_000);
  state.retry();
  expect([state.retryText, ask.mock.calls.length]).toEqual(['重新获取(1)', 1]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(state.retryText).toBe('重新获取');
  state.retry();
  await turn();
  expect([state.retryText, ask.mock.calls.length]).toEqual(['重新获取(59)', 2]);
  // Moves the clock without running timers. The next tick then finds 40 + 1 seconds gone, and 59 -
  // 41 = 18: the rest is reckoned from the time, not by counting ticks.
  vi.setSystemTime(Date.now() + 40_000); // the user was reading messages, and the app's timers rested
  await vi.advanceTimersByTimeAsync(1000);
  expect(state.retryText).toBe('重新获取(18)');
});

// The second answer has error code 0 but no `request_id`, and so counts as a refusal. The third
// has a message of its own, `socket`, which is replaced by words for the user.
test.each([
  ['refused', new ApiResponse(2006, '过于频繁'), '过于频繁'],
  ['refused without a word', new ApiResponse(0, '', {}), '验证码不可用，请重新获取验证码'],
  ['lost', new ApiResponse(-1009, 'socket'), '网络异常，请稍后重试'],
])('a second request that is %s says so, and can be repeated at once', async (_, answer, words) => {
  await askFor(NUMBER);
  await vi.advanceTimersByTimeAsync(60_000);
  ask.mockResolvedValueOnce(answer);
  state.retry();
  await turn();
  expect([said, state.retryText]).toEqual([[words], '重新获取']);
  // A failed request must not wipe out the id of the one before: the code from the first message
  // still goes out with `id 1`.
  state.typeCode('1234'); // the first message has only just come
  await turn();
  expect(submit.mock.lastCall?.[0]).toMatchObject({ code: '1234', requestId: 'id 1' });
});

// The lack of a network is found before the server is asked, and no countdown begins, so the user
// can repeat at once.
test('without a network nothing is asked for, and nothing stays locked', async () => {
  vi.mocked(connectivity.current).mockResolvedValueOnce('none');
  await askFor(NUMBER);
  expect([said, state.retryText, ask.mock.calls.length]).toEqual([['网络连接异常'], '重新获取', 0]);
});

// The calls add up over both states, as `open` doesn't reset the spy. The same number twice makes
// 1, another number 2, and that number under +852 makes 3. With `asksAgain` both of the last two
// ask, which makes 5.
test('another number gets a code of its own; the same one only where the page wants it', async () => {
  await askFor(NUMBER);
  await askFor(NUMBER);
  expect(ask).toHaveBeenCalledTimes(1);
  await askFor('13900100021');
  await askFor('13900100021', '852');
  expect(ask).toHaveBeenCalledTimes(3);
  open({ asksAgain: true });
  await askFor(NUMBER);
  await askFor(NUMBER);
  expect(ask).toHaveBeenCalledTimes(5);
});

test('four digits are sent once, and the next four only after the answer', async () => {
  let answer = (_: 'lost') => {};
  submit.mockReturnValueOnce(new Promise((done) => (answer = done)));
  await askFor(NUMBER);
  // One and three digits are too few, and `1234` is sent. The last two texts come while its answer
  // is pending and change neither the code nor the count.
  for (const text of ['1', '123', '1234', '12345', '4321']) state.typeCode(text);
  await turn();
  expect([submit.mock.calls.length, state.code]).toEqual([1, '1234']);
  answer('lost');
  await turn();
  // After `lost` the boxes are empty and the countdown is gone, so a new code can be asked for
  // without waiting.
  expect([state.code, state.retryText]).toEqual(['', '重新获取']);
  state.typeCode('4321');
  await turn();
  expect(submit).toHaveBeenCalledTimes(2);
});

/**
 * One return to the app sends both events, and together they may lead to a single reading.
 */
const comeBack = () => {
  emiter.emit('app_lifecycle_resumed');
  emiter.emit('back_from_elsewhere');
};

test('an iPhone asks once at each return whether its clipboard may be read', async () => {
  vi.spyOn(clipboard, 'onChange').mockReturnValue(() => {});
  const read = vi.spyOn(clipboard, 'read').mockReset();
  read.mockImplementation(async () => {
    // Reading itself causes another resume, which must not start a further reading. The limit of 9
    // ends the circle if it does, so that the test fails instead of hanging.
    if (read.mock.calls.length < 9) emiter.emit('app_lifecycle_resumed'); // the question lay over the app
    return '';
  });
  open({ takesCopies: true });
  await askFor(NUMBER);
  for (let times = 0; times < 2; times++) comeBack();
  await turn();
  expect(read).toHaveBeenCalledTimes(2);
});

test('a copied code is taken only where one is asked for', async () => {
  const read = vi.spyOn(clipboard, 'read');
  vi.spyOn(clipboard, 'onChange').mockReturnValue(() => {});
  open({ takesCopies: true });
  const resume = async (text: string) => {
    read.mockResolvedValue(text);
    comeBack();
    await turn();
  };
  // Comes while the number is still being asked for. Were it taken, `1234` would be submitted
  // twice in the list below.
  await resume('1234');
  await askFor(NUMBER);
  // Of these just the last is exactly four digits; `12a4` has the length but a letter in it.
  for (const text of ['12a4', '123', '12345', '1234']) await resume(text);
  expect(submit.mock.calls.map(([{ code }]) => code)).toEqual(['1234']);
});

test('nothing happens without the consent, and all of it after', async () => {
  const waiting: (() => void)[] = [];
  // Keeps the step instead of running it, like a question that is still open. Calling it later has
  // to do all that `next` put off: ask for the code and move to its step.
  open({ consented: (step) => void waiting.push(step) });
  await askFor(NUMBER);
  expect([state.step, ask.mock.calls.length]).toEqual(['phone', 0]);
  waiting[0]?.();
  await turn();
  expect([state.step, ask.mock.calls.length]).toEqual(['code', 1]);
});
