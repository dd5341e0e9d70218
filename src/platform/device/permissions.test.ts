import { expect, test, vi } from 'vitest';
import { type Permission, type PermissionStatus, permissions } from './permissions';

test.each<[Permission, answer: string, PermissionStatus]>([
  ['microphone', 'NotAllowedError', 'undetermined'],
  ['microphone', 'allowed', 'granted'],
  ['camera', 'NotFoundError', 'granted'],
])('in a browser that answers "prompt" for ever, a %s that is asked for: %s', async (permission, answer, status) => {
  const getUserMedia = async () => {
    if (answer !== 'allowed') throw new DOMException('', answer);
    return { getTracks: () => [] };
  };
  const query = async () => ({ state: 'prompt' });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia }, permissions: { query } });
  expect(await permissions.status(permission)).toBe('undetermined');
  expect(await permissions.request(permission)).toEqual([status]);
  expect(await permissions.status(permission)).toBe(status);
});
