import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { md5Hex } from '#/base/crypto';
import { UserVoiceInfo } from '#/model/user_details';
import { files } from '#/platform/storage/files';
import { VoicePlayManager } from './voice_play_manager';

const [HERS, HIS] = ['hers', 'his!'];
const MD5 = md5Hex(HERS);
const URL = 'https://voices/1.m4a';
let kept: Record<string, string>;

beforeEach(() => {
  kept = {};
  vi.spyOn(files, 'exists').mockImplementation(async (path) => path in kept);
  vi.spyOn(files, 'size').mockImplementation(async (path) => kept[path]?.length ?? 0);
  vi.spyOn(files, 'md5').mockImplementation(async (path) => md5Hex(kept[path] ?? ''));
  vi.spyOn(files, 'address').mockImplementation(async (path) => `file:${path.split('/').at(-1)}`);
});

test.each<[what: string, voice: Partial<UserVoiceInfo>, content: string, code: number, played: string]>([
  ['sound', { voiceMd5: MD5 }, HERS, 0, `file:${MD5}.m4a`],
  ['cut short', { voiceMd5: MD5 }, 'her', 0, URL],
  ['under the name of another’s', { voiceMd5: MD5 }, HIS, 0, URL],
  ['lost', { voiceMd5: MD5 }, '', 500, URL],
  ['under a name that leads elsewhere', { voiceMd5: '../../databases/morva' }, HERS, 0, URL],
])('a voice that arrives %s', async (_how, voice, content, code, played) => {
  const download = vi.spyOn(Fetcher.apiBase, 'download').mockImplementation(async (_, path) => {
    if (code === 0) kept[path] = content;
    return new ApiResponse(code);
  });
  const info = new UserVoiceInfo({ voiceSignature: URL, voiceFileSize: HERS.length, ...voice });
  const two = await Promise.all([VoicePlayManager.getPlayPath(info), VoicePlayManager.getPlayPath(info)]);
  expect(two).toEqual([played, played]);
  expect(download.mock.calls.length).toBe(voice.voiceMd5 === MD5 ? 1 : 0);
});
