/*
 * Checks which name a man's card shows for the woman on the mic. The test takes the whole path
 * from the raw message through reading and loading to the card on the screen.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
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

// The second row has a name but no portrait, and then the server's name replaces the told one.
test.each([
  ['as the invitation tells it', { female_guest_name: '林小鹿', female_guest_avatar: 'a.png' }, '林小鹿'],
  ['as the server tells it where the invitation lacks a portrait', { female_guest_name: '林小鹿' }, 'N5'],
])('the invitation of a man shows the woman on the mic %s', async (_, told, nick) => {
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  openApp({ '/': { view: () => null } }, '/');
  // Both rows get this answer, so the first would show N5 if it wrongly preferred the server.
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockResolvedValue(new UserInfo({ id: 5, nick: 'N5' }));
  const extra = JSON.stringify({ room_id: 'r', live_id: 'l', room_type: 'LIVE', female_guest_id: 5, ...told });
  const ctrlType = PrivateMessageCtrlType.inviteJoinLiveRoom;
  const message = { ctrlType, sender: new UserInfo({ id: 1 }), extra, rcMsg: {} };
  const invitation = readInvitationMessage(message as PrivateMessageCtrl);
  const ask = invitation && (await invitationCard(invitation));
  // The card opens in the navigator, which therefore has to be rendered first.
  render(<Navigator />);
  // The promise lasts until the card is closed, which never happens here, so it isn't awaited.
  await act(async () => void ask?.(new InvitationPace()));
  expect(screen.getByText(nick)).toBeDefined();
});
