import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { fastClickUtil } from '#/base/tap_guard';
import { WechatUtil } from '#/features/chat/relation/wechat_util';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import { clipboard } from '#/platform/device/clipboard';
import type { ChatController } from '../chat_controller';
import { ImMessageApplicationWechat, ImMessagePartialCopy } from '../messages';
import { ApplicationWechat, PartialCopy } from './requests';

beforeEach(() => void vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false));

test('the button beside a number copies the number alone', () => {
  const write = vi.spyOn(clipboard, 'write').mockResolvedValue(undefined as never);
  const about = { fullContent: '我的微信号 abc123', copyContent: 'abc123' };
  const row = new ImMessagePartialCopy({ sender: new UserInfo({ id: 7 }), ...about });
  render(<PartialCopy row={row} chat={{} as ChatController} isMine={false} />);
  fireEvent.click(screen.getByLabelText('复制'));
  expect(write.mock.lastCall?.[0]).toBe('abc123');
});

test('an exchange of numbers waits for what the server knows about the two', async () => {
  const sender = new UserInfo({ id: 7 });
  const intimacy = new IntimacyInfo({ level: 4 });
  vi.spyOn(IntimacyManager.instance, 'queryIntimacyWithUser').mockResolvedValue(intimacy);
  const exchange = vi.spyOn(WechatUtil, 'handleGetWechatBtnTap').mockResolvedValue(undefined);
  const relation = { isCloseFriend: false, known: new Promise((done) => setTimeout(done)) };
  void relation.known.then(() => Object.assign(relation, { isCloseFriend: true }));
  const chat = { part: () => relation } as unknown as ChatController;
  render(<ApplicationWechat row={new ImMessageApplicationWechat({ sender })} chat={chat} isMine={false} />);
  fireEvent.click(screen.getByText('交换微信'));
  await vi.waitFor(() =>
    expect(exchange).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ intimacy, isCloseFriend: true })),
  );
});
