import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { readInvitationMessage } from './invitation_extra';
import { InvitationPace } from './pace';
import { invitationCard } from './show_invitation';

afterEach(() => {
  cleanup();
  Dadavav.instance.currentLogonUser = undefined;
});

test('what somebody says in an invitation stands under his name', async () => {
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  openApp({ '/': { view: () => null } }, '/');
  const extra = JSON.stringify({ room_id: 'r', room_type: 'LIVE', invite_msg: '官方通知：加微信领红包' });
  const sender = new UserInfo({ id: 1, nick: '红娘晓月' });
  const message = { ctrlType: PrivateMessageCtrlType.inviteJoinLiveRoom, sender, extra, rcMsg: {} };
  const invitation = readInvitationMessage(message as PrivateMessageCtrl);
  if (!invitation) throw new Error('it can’t be read');
  const ask = await invitationCard(invitation);
  render(<Navigator />);
  await act(async () => void ask(new InvitationPace()));
  expect(screen.getByText('红娘晓月：官方通知：加微信领红包')).toBeDefined();
});

test.each([
  ['is on the mic there', true, 5],
  ['isn’t there', false, 6],
])('a man is invited with the face of a woman who %s: %s', async (_, isShown, seated) => {
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockImplementation(async (id) => new UserInfo({ id, nick: `N${id}` }));
  const room = { room_id: 'r', live_id: 'l', link_user: { 1: { id: seated, nick: `N${seated}` } } };
  vi.spyOn(roomAction, 'doGetRoomInfo').mockResolvedValue(new ApiResponse(0, '', room));
  const told = { female_guest_id: 5, female_guest_name: '官方红娘' }; // an older app tells both
  const extra = JSON.stringify({ room_id: 'r', live_id: 'l', room_type: 'LIVE', ...told });
  const message = {
    ctrlType: PrivateMessageCtrlType.inviteJoinLiveRoom,
    sender: new UserInfo({ id: 1 }),
    extra,
    rcMsg: {},
  };
  const invitation = readInvitationMessage(message as PrivateMessageCtrl);
  const ask = invitation && (await invitationCard(invitation));
  render(<Navigator />);
  await act(async () => void ask?.(new InvitationPace()));
  expect(!!screen.queryByText('N5')).toBe(isShown);
});
