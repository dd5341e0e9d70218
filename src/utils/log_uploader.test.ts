import { beforeEach, expect, test, vi } from 'vitest';
import { Logger } from '#/base/logger';
import { provideEvents, provideMethods } from '#/platform/channel';
import { LogUploader } from './log_uploader';

const calls: unknown[][] = [];
const open = new Set<(event: unknown) => void>();
function send(event: unknown) {
  for (const listener of open) listener(event);
}

beforeEach(() => {
  calls.length = 0;
  provideMethods('logger', () => ({ log: (line) => void calls.push(['log', line]) }));
  provideMethods('dorv_log_uploader', () => ({
    addPath: (path) => void calls.push(['addPath', path]),
    init: (config) => void calls.push(['init', config]),
  }));
  provideEvents('dorv_log_uploader_url', (listener) => {
    open.add(listener);
    return () => open.delete(listener);
  });
});

test('Log lines leave in their order while the app rests, at the latest with an error, without secrets', () => {
  let rest = (_: IdleDeadline) => {};
  vi.stubGlobal('requestIdleCallback', (work: typeof rest) => {
    rest = work;
  });
  Logger.info('asked, session = abc');
  Logger.warning('slow');
  expect(calls).toEqual([]);
  Logger.error('refused');
  Logger.info('fine');
  const lines = [
    ['log', { level: 1, log: 'asked, session = ***' }],
    ['log', { level: 2, log: 'slow' }],
    ['log', { level: 3, log: 'refused' }],
  ];
  expect(calls).toEqual(lines);
  rest({ didTimeout: false, timeRemaining: () => 1 });
  expect(calls).toEqual([...lines, ['log', { level: 1, log: 'fine' }]]);
});

test('On an iPhone a line has a tag too', () => {
  vi.stubGlobal('location', new URL('http://localhost/?os=ios'));
  Logger.error('hot');
  expect(calls).toEqual([['log', { level: 3, tag: 'Shell-Morva', log: 'hot' }]]);
});

test('Each event reaches a listener once, however often the home page has started', async () => {
  await LogUploader.init(['/logs']);
  await LogUploader.init([]);
  expect(calls.filter(([name]) => name !== 'log')).toMatchObject([
    ['addPath', '/logs'],
    ['init', { bizName: 'tesmar', uid: 'null' }],
    ['init', { bizName: 'tesmar', uid: 'null' }],
  ]);
  const heard: string[] = [];
  LogUploader.registerUploadListener('first', () => {
    heard.push('first');
    LogUploader.unregisterUploadListener('first');
    LogUploader.unregisterUploadListener('second');
  });
  LogUploader.registerUploadListener('second', () => heard.push('old second'));
  LogUploader.registerUploadListener('second', () => heard.push('second'));
  send({ event: 'start' });
  send({ event: 'result', url: '' });
  expect(heard).toEqual(['first', 'second']);
});
