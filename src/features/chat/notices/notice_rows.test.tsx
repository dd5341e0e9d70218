import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { fastClickUtil } from '#/base/tap_guard';
import * as questions from '#/components/dialog/confirm_dialog';
import * as portraits from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { Attributes, DeltaData } from '#/model/rich_text';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import type { ChatController } from '../chat_controller';
import { ImMessageUnifyTips } from '../messages';
import { UnifyTips } from './notice_rows';

const run = vi.fn();
const chat = { about: {}, part: () => ({ follow: { run } }) } as unknown as ChatController;
const tip = (event: string, count = 1) =>
  new ImMessageUnifyTips({
    sender: new UserInfo({ id: 7, nick: '陈默' }),
    rcMsg: { senderUserId: '7' } as ImMessage,
    receivedData: Array(count).fill(
      new DeltaData({ insert: '点击领取红包', attributes: new Attributes({ type: 'text', event }) }),
    ),
  });

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 8 });
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
});

test.each([
  ['prite_msg_follow', '要关注陈默吗？'],
  ['prite_msg_gengduotouxiang', '要在你的主页上添加照片吗？所有人都能看到'],
])(
  'whoever follows a link that somebody has given words of his own is asked in those of the app: %s',
  async (event, title) => {
    const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
    const choose = vi.spyOn(portraits, 'takePhotoOfUser').mockResolvedValue(undefined);
    render(<UnifyTips row={tip(event)} chat={chat} isMine={false} />);
    fireEvent.click(screen.getByRole('button'));
    await vi.waitFor(() => expect(ask).toHaveBeenCalledExactlyOnceWith({ title }));
    expect([run.mock.calls, choose.mock.calls]).toEqual([[], []]);
  },
);
