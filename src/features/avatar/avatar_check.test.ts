import { afterEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { joinGroupChickAvatar } from './avatar_check';
import * as upload from './quick_upload_avatar';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each<[string, Partial<UserInfo> | undefined, isReviewed: boolean, dialog: string | undefined, uploads: number]>([
  ['without a login nothing is missing', undefined, false, undefined, 0],
  ['a portrait is enough', { defaultPortrait: 0 }, false, undefined, 0],
  ['a missing portrait is asked for', { defaultPortrait: 1 }, false, '上传真实头像才能关注', 1],
  ['a portrait in review has to be approved first', { defaultPortrait: 1 }, true, '头像通过审核后再尝试申请', 0],
])('%s', async (_who, about, isInReview, dialog, uploads) => {
  vi.spyOn(UserInfo.prototype, 'isAvatarInReview', 'get').mockReturnValue(isInReview);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  const asked = vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  const uploaded = vi.spyOn(upload, 'showQuickUploadAvatar').mockResolvedValue(true);
  Dadavav.instance.currentLogonUser = about && new UserInfo(about);
  expect(joinGroupChickAvatar()).toBe(!dialog);
  await Promise.resolve();
  expect([asked.mock.calls[0]?.[0].title, uploaded.mock.calls.length]).toEqual([dialog, uploads]);
});
