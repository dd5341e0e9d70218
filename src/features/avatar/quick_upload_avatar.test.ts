import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { faceDetectionAction } from '#/api/face_detection_action';
import { maidianApi } from '#/api/maidian';
import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import * as navigation from '#/base/navigation';
import * as alerts from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toasts from '#/utils/toast/toast_util';
import * as photos from './crop/square_photo';
import { showQuickUploadAvatar } from './quick_upload_avatar';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

const FAILED = '上传头像失败，请重新上传';

test.each<
  [what: string, url: string, faces: boolean[], answers: boolean[], code: number, photos: number, told: string]
>([
  ['is handed in', 'new', [true], [], 0, 1, '头像上传成功'],
  ['does not arrive', '', [], [], 0, 1, FAILED],
  ['is refused by the server', 'new', [true], [], 403, 1, '不行'],
  ['without a face is handed in again as it is', 'new', [false, false, true], [true, true], 0, 1, '头像上传成功'],
  ['without a face is replaced by another', 'new', [false, true], [false], 0, 2, '头像上传成功'],
  ['without a face is given up', 'new', [false], [], 0, 1, ''],
])('a portrait %s', async (_what, url, faces, answers, code, taken, told) => {
  const me = new UserInfo({ id: 7 });
  Dadavav.instance.currentLogonUser = me;
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(navigation, 'showSheet').mockResolvedValue('picture');
  const photo = vi.spyOn(photos, 'takeSquarePhoto').mockResolvedValue({ path: 'p', width: 300, height: 300 });
  vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValue(url);
  vi.spyOn(faceDetectionAction, 'setup').mockResolvedValue();
  vi.spyOn(faceDetectionAction, 'faceDetection').mockImplementation(async () => ({
    detectionResult: faces.shift() ?? false,
    aiGender: 1,
  }));
  vi.spyOn(alerts, 'showConfirmDialog').mockImplementation(async () => answers.shift());
  vi.spyOn(userAction, 'doCreate').mockResolvedValue(new ApiResponse(code, '不行'));
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);

  const isDone = told === '头像上传成功';
  expect(await showQuickUploadAvatar()).toBe(isDone);
  expect([me.auditProfile?.auditPortrait, photo.mock.calls.length]).toEqual([isDone ? 'new' : undefined, taken]);
  expect(toast.mock.calls.map(([text]) => text)).toEqual(told ? [told] : []);
});

test('a progress indicator is shown while a portrait is uploaded', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(navigation, 'showSheet').mockResolvedValue('picture');
  vi.spyOn(photos, 'takeSquarePhoto').mockResolvedValue({ path: 'p', width: 300, height: 300 });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  vi.spyOn(uploadImageAction, 'uploadImage').mockImplementation(async () => {
    await Promise.resolve();
    expect(ShowProgressHud.isAwaited).toBe(true);
    return '';
  });
  expect([await showQuickUploadAvatar(), ShowProgressHud.isAwaited]).toEqual([false, false]);
});
