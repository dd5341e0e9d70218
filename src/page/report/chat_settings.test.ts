import { beforeEach, expect, test, vi } from 'vitest';
import * as questions from '#/components/dialog/confirm_dialog';
import { checkConversationNotificationBlocked, forgetMutedConversations } from '#/features/chat/muted_conversations';
import { imClient } from '#/platform/im/im_client';
import * as toasts from '#/utils/toast/toast_util';
import { ChatSettings } from './chat_settings';

beforeEach(() => {
  forgetMutedConversations();
  vi.spyOn(imClient, 'getNotificationStatus').mockResolvedValue({ code: 0, status: 1 });
  vi.spyOn(imClient, 'setNotificationStatus').mockImplementation(async (_type, _id, blocked) => ({
    code: 0,
    status: blocked ? 0 : 1,
  }));
});

test('somebody is muted after a yes, and the lists know it although the page has closed', async () => {
  const answer = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  const settings = new ChatSettings(7).begin();
  await settings.mute(true);
  expect(imClient.setNotificationStatus).not.toHaveBeenCalled();
  answer.mockResolvedValue(true);
  await settings.mute(true);
  expect(settings.isMuted).toBe(true);
  settings.end();
  await vi.waitFor(() => expect(checkConversationNotificationBlocked('1_7')).toBe(true));
});

test('a late answer about how it was undoes no choice', async () => {
  let tell = (_: { code: number; status: number }) => {};
  vi.mocked(imClient.getNotificationStatus).mockReturnValue(
    new Promise((answer) => {
      tell = answer;
    }),
  );
  vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(true);
  const settings = new ChatSettings(7).begin();
  await settings.mute(true);
  await vi.waitFor(() => expect(checkConversationNotificationBlocked('1_7')).toBe(true));
  tell({ code: 0, status: 1 });
  await new Promise((soon) => setTimeout(soon));
  expect([settings.isMuted, checkConversationNotificationBlocked('1_7')]).toEqual([true, true]);
});

test('where it fails the switch goes back, and the user hears why', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined);
  vi.mocked(imClient.setNotificationStatus).mockResolvedValue({ code: 30001, status: 1 });
  vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(true);
  const settings = new ChatSettings(7).begin();
  await settings.mute(true);
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('网络异常，请稍后重试'));
  expect([settings.isMuted, checkConversationNotificationBlocked('1_7')]).toEqual([false, false]);
});
