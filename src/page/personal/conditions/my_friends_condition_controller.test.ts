import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { uploadVoiceAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { nav, type Route } from '#/base/navigation';
import * as sdk from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';
import * as toasts from '#/utils/toast/toast_util';
import { MyFriendsConditionController } from './my_friends_condition_controller';

const MD5 = 'a0297fbaaaefc59ee9ce329b6bff94db';
const close = vi.fn();
const route = { close } as unknown as Route;

beforeEach(() => {
  close.mockReset();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  vi.spyOn(sdk, 'updateRcUserInfo').mockReturnValue(undefined as never);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(nav, 'push').mockResolvedValue({ audioPath: '/own/7.m4a', duration: 6 });
  vi.spyOn(files, 'exists').mockResolvedValue(true);
  vi.spyOn(files, 'md5').mockResolvedValue(MD5);
  vi.spyOn(files, 'size').mockResolvedValue(99);
  vi.spyOn(files, 'move').mockResolvedValue();
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('a voice that is lost on its way can be sent again, and the rest is saved meanwhile', async () => {
  const update = vi.spyOn(userAction, 'doUpdate').mockResolvedValue(new ApiResponse(0, '', { user: {} }));
  const upload = vi.spyOn(uploadVoiceAction, 'uploadVoice').mockResolvedValueOnce({ url: '', etag: '' });
  const state = new MyFriendsConditionController(route).begin();
  await state.jumpToEditVoicePage();
  state.change({ friend_heights: '170cm以上' });

  await state.save();
  expect(update.mock.lastCall).toEqual([7, { friend_heights: '170cm以上', perfection_degree: 0 }]);
  expect([state.hasChanged, close.mock.calls]).toEqual([true, []]);
  expect(Dadavav.instance.currentLogonUser?.voiceInfo).toBeUndefined();

  upload.mockResolvedValue({ url: 'https://voice', etag: MD5 });
  await state.save();
  const voice = { voice_signature: 'https://voice', voice_duration: 6, voice_md5: MD5, voice_file_size: 99 };
  expect(update.mock.lastCall).toEqual([7, { ...voice, perfection_degree: 0 }]);
  expect([state.hasChanged, close.mock.calls]).toEqual([false, [[{ clickSure: true }]]]);
  expect(Dadavav.instance.currentLogonUser?.voiceInfo?.toJson()).toMatchObject(voice);
});

test('a refusal keeps everything, for the next try', async () => {
  const update = vi.spyOn(userAction, 'doUpdate').mockResolvedValueOnce(new ApiResponse(500, '稍后再试'));
  const state = new MyFriendsConditionController(route).begin();
  state.change({ friend_ages: '25-30周岁' });
  await state.save();
  expect([state.hasChanged, state.editedUser.friendAges, close.mock.calls]).toEqual([true, '25-30周岁', []]);
  update.mockResolvedValue(new ApiResponse(0, '', { user: { new_task_value: 3 } }));
  await state.save();
  expect(update.mock.lastCall?.[1]).toMatchObject({ friend_ages: '25-30周岁' });
  expect(close).toHaveBeenCalledWith({ clickSure: true, taskValue: 3 });
});
