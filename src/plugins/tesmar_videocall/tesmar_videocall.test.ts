import { expect, test, vi } from 'vitest';
import { type CallBack, provideEvents, provideMethods } from '#/platform/channel';
import { TesMarVideoCallGuard, TesMarVideoCallPermission, TesMarVideoCallWidget } from './tesmar_videocall';

const calls: unknown[] = [];
const keep = (name: string) => (args: unknown) => void calls.push([name, args]);
const tellers = new Set<(answer: unknown) => void>();
let callBack: CallBack;

provideMethods('com.tesmar.morva/method_tesmar_videocall_guard_service', () => ({ start_guard_server: keep('start') }));
provideMethods('com.tesmar.morva/method_tesmar_videocall_permissions', () => ({
  checkFloatPermission: () => undefined,
  requestFloatPermission: () => true,
}));
provideEvents('com.tesmar.morva/event_tesmar_videocall_permissions', (tell) => {
  tellers.add(tell);
  return () => void tellers.delete(tell);
});
provideMethods('com.tesmar.morva/tesmar_videocall', (back) => {
  callBack = back;
  return {};
});

test('on Android the app keeps running, and gets the permission and the user’s answer to a call', async () => {
  await TesMarVideoCallGuard.startGuardServer();
  expect(calls.splice(0)).toEqual([['start', { title: '暖柚', content: '正在运行中' }]]);
  expect(await TesMarVideoCallPermission.checkFloatPermission()).toBe(false);
  expect(await TesMarVideoCallPermission.requestFloatPermission()).toBe(true);

  const heard: string[] = [];
  const end = TesMarVideoCallPermission.onAnswer((isGranted) => {
    heard.push(`one ${isGranted}`);
    end();
  });
  const endOther = TesMarVideoCallPermission.onAnswer((isGranted) => heard.push(`other ${isGranted}`));
  for (const answer of [true, false]) for (const tell of [...tellers]) tell(answer);
  endOther();
  expect([heard, tellers.size]).toEqual([['one true', 'other true', 'other false'], 0]);

  const onJump = vi.fn();
  await callBack('onJump');
  TesMarVideoCallWidget.registerCallHandler({ onJump });
  for (const method of ['onJump', 'onAnswer', 'else']) await callBack(method);
  expect(onJump).toHaveBeenCalledOnce();
});

test('on iPhones nothing is called', async () => {
  vi.stubGlobal('location', new URL('http://localhost/?os=ios'));
  await TesMarVideoCallGuard.startGuardServer();
  TesMarVideoCallPermission.onAnswer(() => {});
  expect(await TesMarVideoCallPermission.requestFloatPermission()).toBe(false);
  expect([calls, tellers.size]).toEqual([[], 0]);
});
