import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { WechatUtil } from '#/features/wechat/wechat_util';
import { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import type { ChatController } from '../chat_controller';
import { ImMessageApplicationWechat } from '../messages';
import { ApplicationWechat } from './requests';

test('who wants the user’s number is judged by what the server knows, in whichever chat', async () => {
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
