import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { MethodChannel, PlatformError } from '#/platform/channel';
import { files } from '#/platform/storage/files';
import './network';

const network = new MethodChannel('tesmar_network');
const server = createServer((request, response) => void answer(request, response));
let origin = '';
/** What the server waits for before it answers a path. */
const gates = new Map<string, Promise<void>>();

async function answer(request: IncomingMessage, response: ServerResponse) {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part);
  const { method, url = '', headers } = request;
  await gates.get(url);
  if (url === '/silent') return;
  if (url === '/half') return void response.writeHead(200, { 'content-length': 100 }).write('half');
  if (url === '/broken') return void response.socket?.destroy();
  if (url === '/500') return void response.writeHead(500).end('oops');
  const body = Buffer.concat(parts).toString();
  response.end(JSON.stringify({ method, url, body, type: headers['content-type'], own: headers['x-own'] }));
}

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => {
  server.closeAllConnections();
  server.close();
});

const call = async (method: string, args: object) => JSON.parse(await network.invoke<string>(method, args));

test('Requests arrive as they were given', async () => {
  const none = { headers: null, connectTimeout: null, readTimeout: null, writeTimeout: null, queryParams: null };
  expect(await call('get', { url: `${origin}/a?x=%E6%9F%9A`, ...none })).toMatchObject({
    method: 'GET',
    url: '/a?x=%E6%9F%9A',
    body: '',
  });
  const body = { uid: 7, list: [1, null] };
  expect(await call('post', { url: `${origin}/b`, body, ...none, headers: { 'X-Own': 'yes' } })).toEqual({
    method: 'POST',
    url: '/b',
    body: '{"uid":7,"list":[1,null]}',
    type: 'application/json',
    own: 'yes',
  });
  expect(await call('post', { url: `${origin}/b`, body: null, ...none })).toMatchObject({ method: 'POST', body: '' });
  expect(await call('put', { url: `${origin}/c`, body: {}, ...none })).toMatchObject({ method: 'PUT', body: '{}' });
});

const IMPATIENT = { connectTimeout: 50, readTimeout: 100 };

test.each([
  ['/silent', '-1001', '请求超时', IMPATIENT],
  ['/half', '-1001', '请求超时', IMPATIENT],
  ['/broken', '-1009', '网络连接失败', {}],
  ['/500', '500', '服务器异常', {}],
])('A request to %s fails with %s', async (path, code, message, patience) => {
  const request = network.invoke('post', { url: origin + path, body: {}, ...patience });
  await expect(request).rejects.toEqual(new PlatformError(code, message));
});

test('Requests that have to wait for others don’t time out, and one that is lost does all the same', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const get = (path: string) => network.invoke('get', { url: origin + path, ...IMPATIENT });
  const lost = expect(get('/silent')).rejects.toEqual(new PlatformError('-1001', '请求超时'));
  const open = ['/1', '/2', '/3'].map((path) => {
    let letThrough = () => {};
    gates.set(path, new Promise((done) => (letThrough = done)));
    return { coming: get(path), letThrough };
  });
  for (const { coming, letThrough } of open) {
    vi.advanceTimersByTime(100);
    letThrough();
    expect(await coming).toContain('GET');
  }
  await lost;
});

test('A file goes up and another comes down', async () => {
  await files.write('/cache/voice.m4a', 'sound');
  const sent = await call('upload', { url: `${origin}/upload`, filePath: '/cache/voice.m4a' });
  expect(sent).toMatchObject({ method: 'POST', body: 'sound' });

  const url = `${origin}/update.apk`;
  expect(await network.invoke('download', { url, filePath: '/cache/update.apk' })).toBe(url);
  expect(await files.readText('/cache/update.apk')).toContain('/update.apk');
});

test('A missing file fails before anything is sent, a refused one leaves nothing behind', async () => {
  const upload = network.invoke('upload', { url: origin, filePath: '/cache/none' });
  await expect(upload).rejects.toEqual(new PlatformError('-1100', '文件不存在'));
  const download = network.invoke('download', { url: `${origin}/500`, filePath: '/cache/refused' });
  await expect(download).rejects.toEqual(new PlatformError('-1011', '下载失败'));
  expect(await files.exists('/cache/refused')).toBe(false);
});

test('A recording that never ends fills no phone', async () => {
  const fetched = vi.spyOn(files, 'download').mockImplementation(async (_url, _path, { onProgress, signal } = {}) => {
    for (let received = 0; received < 1e9; received += 1e6) {
      onProgress?.(received, -1);
      signal?.throwIfAborted();
    }
  });
  const download = network.invoke('download', { url: `${origin}/voice`, filePath: '/cache/voice' });
  await expect(download).rejects.toEqual(new PlatformError('-1011', '下载失败'));
  fetched.mockRestore();
});
