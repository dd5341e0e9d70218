import { beforeEach, expect, test, vi } from 'vitest';
import * as questions from '#/components/dialog/confirm_dialog';
import { checkConversationNotificationBlocked, forgetMutedConversations } from '#/features/chat/muted_conversations';
import { imClient } from '#/platform/im/im_client';
import { ChatSettings } from './chat_settings';

beforeEach(() => {
  forgetMutedConversations();
  vi.spyOn(imClient, 'getNotificationStatus').mockResolvedValue({ code: 0, status: 1 });
  vi.spyOn(imClient, 'setNotificationStatus').mockImplementation(async (_type, _id, blocked) => ({
    code: 0,
    status: blocked ? 0 : 1,
  }));
});

test('a chat is muted after a confirmation, and the list of conversations knows it', async () => {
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

test('a refused change leaves the switch as it was', async () => {
  vi.mocked(imClient.setNotificationStatus).mockResolvedValue({ code: 30001, status: 1 });
  vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(true);
  const settings = new ChatSettings(7).begin();
  await settings.mute(true);
  expect([settings.isMuted, checkConversationNotificationBlocked('1_7')]).toEqual([false, false]);
});
