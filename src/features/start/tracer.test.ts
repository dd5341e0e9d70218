import { expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { provideMethods } from '#/platform/channel';
import { Tracer, traced } from './tracer';
import { TracerReport } from './tracer_report';

test('steps are reported with their times in the order in which they began, until the home page stands', async () => {
  vi.useFakeTimers({ now: 1000 });
  provideMethods('com.tesmar.morva/trace_plugin', () => ({
    dumpPlatformDuration: () => 300,
    dumpHotStartStatus: () => true,
  }));
  const upload = vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const wait = (ms: number) => new Promise((next) => setTimeout(next, ms));

  Tracer.beginShell();
  await vi.advanceTimersByTimeAsync(100);
  Tracer.endShell();
  const long = traced('long', () => wait(500), { countdown: 3 });
  const short = traced('short', async () => {
    await wait(200);
    throw new Error('odd');
  });
  await Promise.all([vi.advanceTimersByTimeAsync(500), expect(short).rejects.toThrow('odd'), long]);

  TracerReport.reportTraceEvent(); // the login page is open
  await traced('home', () => {});
  TracerReport.reportTraceEvent();
  Tracer.disableStartup();
  await traced('later', () => {});
  TracerReport.reportTraceEvent();
  expect(upload.mock.calls.map(([event, , info]) => [event, info])).toMatchObject([
    ['shell_trace_event', { id: 1, label: 'main:initState', begin: 1000, end: 1100, self_duration: 100 }],
    ['shell_trace_event', { id: 2, label: 'long', countdown: 3, total_duration: 600 }],
    ['shell_trace_event', { id: 3, label: 'short', self_duration: 200, total_duration: 300, wall_duration: 600 }],
    ['shell_trace_event', { id: 4, label: 'home' }],
  ]);
});
