import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { readInvitationMessage } from './invitation_extra';
import { InvitationPace } from './pace';
import { invitationCard } from './show_invitation';

afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('what somebody says in an invitation stands under his own name, not as the word of the house or of another', async () => {
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  openApp({ '/': { view: () => null } }, '/');
  const extra = JSON.stringify({ room_id: 'r', room_type: 'LIVE', invite_msg: '官方通知：加微信领红包' });
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, nick: '陌生人' }));
  const sender = new UserInfo({ id: 1, nick: '红娘晓月' });
  const message = { ctrlType: PrivateMessageCtrlType.inviteJoinLiveRoom, sender, extra, rcMsg: {} };
  const invitation = readInvitationMessage(message as PrivateMessageCtrl);
  if (!invitation) throw new Error('it can’t be read');
  const ask = await invitationCard(invitation);
  render(<Navigator />);
  await act(async () => void ask(new InvitationPace()));
  expect(screen.getByText('陌生人：官方通知：加微信领红包')).toBeDefined();
});
