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

test('A log line leaves with its level and without secrets', () => {
  Logger.error('refused, session = abc');
  Logger.info('fine');
  expect(calls).toEqual([
    ['log', { level: 3, log: 'refused, session = ***' }],
    ['log', { level: 1, log: 'fine' }],
  ]);
});

test('On an iPhone a line has a tag too', () => {
  vi.stubGlobal('location', new URL('http://localhost/?os=ios'));
  Logger.warning('hot');
  expect(calls).toEqual([['log', { level: 2, tag: 'Shell-Morva', log: 'hot' }]]);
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
