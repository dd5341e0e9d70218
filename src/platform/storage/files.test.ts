import { expect, test, vi } from 'vitest';
import { files } from './files';

test('files live in folders, move and go', async () => {
  await files.makeFolder('/documents/audio');
  expect(await files.exists('/documents/audio')).toBe(true);
  expect(await files.list('/documents/audio')).toEqual([]);

  await files.write('/documents/audio/1001_2002.m4a', new Uint8Array([1, 2, 3]));
  await files.write('/documents/audio/old/一.txt', '你好');
  expect(await files.list('/documents/audio')).toEqual(['1001_2002.m4a', 'old']);
  expect(await files.read('/documents/audio/1001_2002.m4a')).toEqual(new Uint8Array([1, 2, 3]));
  expect(await files.md5('/documents/audio/old/一.txt')).toBe('7eca689f0d3389d9dea66ae112e5cfd7');

  await files.move('/documents/audio/old/一.txt', '/documents/audio/1001_2002.m4a');
  expect(await files.readText('/documents/audio/1001_2002.m4a')).toBe('你好');
  await files.move('/documents/audio/1001_2002.m4a', '/documents/audio/1001_2002.m4a');
  expect(await files.size('/documents/audio/1001_2002.m4a')).toBe(6);

  await files.remove('/documents/audio');
  expect(await files.exists('/documents/audio')).toBe(false);
  await expect(files.read('/documents/audio/1001_2002.m4a')).rejects.toThrow('no file');
});

test('a name from outside cannot lead out of its folder', async () => {
  await expect(files.write('/documents/gift/../../keys', 'x')).rejects.toThrow('Not a path');
});

test('a failed download leaves what was there', async () => {
  await files.write('/cache/gift.zip', 'whole');
  vi.stubGlobal('fetch', async () => new Response('not found', { status: 404 }));
  await expect(files.download('http://localhost/gift.zip', '/cache/gift.zip')).rejects.toThrow('404');
  expect(await files.readText('/cache/gift.zip')).toBe('whole');

  const seen: number[] = [];
  vi.stubGlobal('fetch', async () => new Response('newer', { headers: { 'content-length': '5' } }));
  await files.download('http://localhost/gift.zip', '/cache/gift.zip', { onProgress: (...all) => seen.push(...all) });
  expect(await files.readText('/cache/gift.zip')).toBe('newer');
  expect(seen).toEqual([5, 5]);
});
