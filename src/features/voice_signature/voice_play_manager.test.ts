import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { UserVoiceInfo } from '#/model/user_details';
import { files } from '#/platform/storage/files';
import { VoicePlayManager } from './voice_play_manager';

const MD5 = 'a0297fbaaaefc59ee9ce329b6bff94db';
const URL = 'https://voices/1.m4a';
let kept: Record<string, number>;

beforeEach(() => {
  kept = {};
  vi.spyOn(files, 'exists').mockImplementation(async (path) => path in kept);
  vi.spyOn(files, 'size').mockImplementation(async (path) => kept[path] ?? 0);
  vi.spyOn(files, 'address').mockImplementation(async (path) => `file:${path.split('/').at(-1)}`);
});

test.each<[what: string, voice: Partial<UserVoiceInfo>, size: number, code: number, played: string]>([
  ['sound', { voiceMd5: MD5 }, 99, 0, `file:${MD5}.m4a`],
  ['cut short', { voiceMd5: MD5 }, 98, 0, URL],
  ['lost', { voiceMd5: MD5 }, 0, 500, URL],
  ['under a name that leads elsewhere', { voiceMd5: '../../databases/morva' }, 99, 0, URL],
])('a voice that arrives %s', async (_, voice, size, code, played) => {
  const download = vi.spyOn(Fetcher.apiBase, 'download').mockImplementation(async (_, path) => {
    if (code === 0) kept[path] = size;
    return new ApiResponse(code);
  });
  const info = new UserVoiceInfo({ voiceSignature: URL, voiceFileSize: 99, ...voice });
  const two = await Promise.all([VoicePlayManager.getPlayPath(info), VoicePlayManager.getPlayPath(info)]);
  expect(two).toEqual([played, played]);
  expect(download.mock.calls.length).toBe(voice.voiceMd5 === MD5 ? 1 : 0);
});
