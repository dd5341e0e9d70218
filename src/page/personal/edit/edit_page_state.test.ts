import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { faceDetectionAction } from '#/api/face_detection_action';
import { maidianApi } from '#/api/maidian';
import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import type { Route } from '#/base/navigation';
import * as sdk from '#/control/sdk/sdk_adapter';
import * as avatar from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { EditPageShowType, EditPageState } from './edit_page_state';

test('a portrait without a found face is checked again if the user says that it shows them, and uploaded once', async () => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '小雨', defaultPortrait: 1 });
  vi.spyOn(sdk, 'updateRcUserInfo').mockReturnValue(undefined as never);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const upload = vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValue('https://new');
  vi.spyOn(avatar, 'takePhotoOfUser').mockResolvedValue({ path: 'p', width: 300, height: 300 });
  vi.spyOn(faceDetectionAction, 'faceDetection')
    .mockResolvedValueOnce({ detectionResult: false, aiGender: -1 })
    .mockResolvedValue({ detectionResult: true, aiGender: 1 });
  vi.spyOn(avatar, 'showFaceDetectionFailDialog').mockImplementation(
    () => new Promise((answer) => setTimeout(() => answer('sure'))),
  );
  const update = vi.spyOn(userAction, 'doUpdate').mockResolvedValue(new ApiResponse(0, '', { user: {} }));
  const close = vi.fn();

  const state = new EditPageState({ close, isCurrent: true } as unknown as Route, EditPageShowType.none).begin();
  await state.pickPhoto(0);
  await state.save();
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  expect(update.mock.calls).toEqual([[7, { albums: [], ai_gender: 1, portrait: 'https://new', perfection_degree: 0 }]]);
  expect([upload.mock.calls.length, close.mock.calls]).toEqual([1, [[{ clickSure: true }]]]);
  Dadavav.instance.currentLogonUser = undefined;
});
