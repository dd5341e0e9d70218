import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { fastClickUtil } from '#/base/tap_guard';
import { type Permission, type PermissionStatus, permissions } from '#/platform/device/permissions';
import { ToastOverlay } from '#/utils/toast/toast_overlay';
import { permissionUtil } from './permission_util';

let statuses: Partial<Record<Permission, PermissionStatus>>;
/** The permissions that the user grants when asked. */
let allowed: Permission[];
/** The system's requests, each with the app's explanation. */
let asked: string[];

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  render(<ToastOverlay />);
  statuses = { camera: 'undetermined', microphone: 'undetermined' };
  allowed = ['camera', 'microphone'];
  asked = [];
  vi.spyOn(permissions, 'status').mockImplementation(async (one) => statuses[one] ?? 'granted');
  vi.spyOn(permissions, 'request').mockImplementation(async (...wanted) => {
    await new Promise((done) => setTimeout(done, 100));
    asked.push(`${wanted}: ${banner()}`);
    return wanted.map((one) => (allowed.includes(one) ? 'granted' : 'denied'));
  });
  vi.spyOn(permissions, 'openSettings').mockResolvedValue();
});
afterEach(async () => {
  while (vi.getTimerCount()) await wait(1000);
});

const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const banner = () => screen.queryByText(/^(进行|拍摄|读取)/)?.textContent ?? 'nothing';

/** Returns the answer, and what the app says after a refusal. */
async function check(permission: () => Promise<boolean>, tap = '取消') {
  const answer = permission();
  await wait(1000);
  const advice = screen.queryByText(/前往系统设置/)?.textContent;
  if (advice) fireEvent.click(screen.getByText(tap));
  await wait(1000);
  expect(banner()).toBe('nothing');
  return [await answer, advice];
}

const { checkPublishPermission, checkCameraPermission } = permissionUtil;
const publishing = '开启直播需要在系统设置中开启相机和麦克风权限，请前往系统设置中开启';
const both = ['camera,microphone: 读取相机和麦克风权限'];

test.each<[string, typeof statuses, typeof allowed, string[], boolean]>([
  ['never asked', {}, ['camera', 'microphone'], both, true],
  ['never asked, one refused', {}, ['camera'], both, false],
  ['allowed before', { camera: 'granted', microphone: 'granted' }, [], [], true],
  [
    'camera refused once',
    { camera: 'denied', microphone: 'granted' },
    ['camera'],
    ['camera: 拍摄照片和录制视频'],
    true,
  ],
  ['camera refused for good', { camera: 'never_ask_again', microphone: 'granted' }, [], [], false],
  [
    'camera refused for good, microphone open',
    { camera: 'never_ask_again' },
    ['microphone'],
    ['microphone: 进行通话录音和本地录音'],
    false,
  ],
])('nobody gets to a mic without camera and microphone: %s', async (_which, known, allows, expected, answer) => {
  Object.assign(statuses, known);
  allowed = allows;
  expect(await check(checkPublishPermission)).toEqual([answer, answer ? undefined : publishing]);
  expect(asked).toEqual(expected);
});

test('whoever refuses can go to the settings, and is asked again later', async () => {
  allowed = [];
  const call = () => checkCameraPermission('视频通话');
  expect(await check(call)).toEqual([false, '视频通话需要开启相机权限，请前往系统设置中开启']);
  expect(permissions.openSettings).not.toHaveBeenCalled();
  expect(await check(call, '前往设置')).toEqual([false, expect.anything()]);
  expect(permissions.openSettings).toHaveBeenCalledOnce();
  expect(asked).toHaveLength(2);
});

test('a system that fails to ask leaves nothing on the screen', async () => {
  vi.mocked(permissions.status).mockRejectedValue(new Error('unknown permission'));
  vi.mocked(permissions.request).mockRejectedValue(new Error('no activity'));
  expect(await permissionUtil.checkMicroPhonePermission()).toBe(false);
  expect(await check(checkPublishPermission)).toEqual([false, publishing]);
});
