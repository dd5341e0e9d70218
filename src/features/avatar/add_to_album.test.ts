import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { addToAlbum } from './add_to_album';
import * as portraits from './quick_upload_avatar';

vi.mock('#/control/sdk/sdk_adapter', () => ({ updateRcUserInfo: vi.fn() }));

test.each([
  ['is full', 5, 'new', 0, undefined, '相册已满'],
  ['gets a picture', 4, 'new', 0, ['0', '1', '2', '3', 'new'], '头像上传成功'],
  ['gets its first picture', 0, 'new', 0, ['new'], '头像上传成功'],
  ['stays as it is if the picture does not arrive', 2, '', 0, undefined, '上传头像失败，请重新上传'],
  ['stays as it is if the server refuses', 2, 'new', 403, ['0', '1', 'new'], '不行'],
])('an album %s', async (_what, count, url, code, sent, told) => {
  const albums = Array.from({ length: count }, (_, at) => String(at));
  const me = new UserInfo({ id: 7, albums });
  Dadavav.instance.currentLogonUser = me;
  const photo = vi.spyOn(portraits, 'takePhotoOfUser').mockResolvedValue({ path: 'p', width: 300, height: 300 });
  vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValue(url);
  const update = vi.spyOn(userAction, 'doUpdate').mockResolvedValue(new ApiResponse(code, '不行', {}));
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);

  await addToAlbum();
  expect(photo).toHaveBeenCalledTimes(count < 5 ? 1 : 0);
  expect(update.mock.calls).toEqual(sent ? [[7, { albums: sent }]] : []);
  expect(me.albums).toEqual(sent && code === 0 ? sent : albums);
  expect(toast.mock.calls.map(([words]) => words)).toEqual([told]);
});
