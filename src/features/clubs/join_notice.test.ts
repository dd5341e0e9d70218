/*
 * Checks that invitations into a club are limited by sender, with the club's facts, the toast and
 * the permission to show it all mocked.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { cornerAction } from '#/api/corner_action';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import * as bubbles from '#/features/conversations/bubble/received_message_bubble';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { tellOfClub } from './join_notice';

test('nobody who invites into his club again and again covers what the user looks at', async () => {
  const ask = vi.spyOn(cornerAction, 'doGetCornerInfo').mockResolvedValue(new ApiResponse(0, '', { gid: 3001 }));
  const show = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(bubbles, 'canShow').mockReturnValue(true);
  const invite = (id: number) =>
    tellOfClub({ sender: new UserInfo({ id }), extra: '{"gid":3001,"content":"来"}' } as PrivateMessageCtrl);
  // Of nine invitations from sender 7, three are shown. The club is also asked about just three
  // times, so the rest are dropped before any request.
  for (let i = 0; i < 9; i++) await invite(7);
  expect([show.mock.calls.length, ask.mock.calls.length]).toEqual([3, 3]);
  // Another sender still gets through, as the fourth toast, so the limit isn't shared.
  await invite(8);
  expect(show).toHaveBeenCalledTimes(4);
});
