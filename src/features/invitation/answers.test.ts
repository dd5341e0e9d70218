/*
 * Checks what answering an invitation sets off: the word to the host, the count of refusals, the
 * read mark and the options for entering the room. Invitations are built from faked messages, and
 * entering a room is replaced by a spy that reports success.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import * as rooms from '#/features/room/jump_to_room';
import { UserInfo } from '#/model/user';
import { answersTo } from './answers';
import { type Invitation, readInvitationMessage } from './invitation_extra';
import { InvitationPace } from './pace';
import { JoinLiveInvitationManager } from './received_invitations';

/**
 * Shared by the tests, which is why the refusal count is reset before it is checked.
 */
const pace = new InvitationPace();

beforeEach(() => {
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
});

/**
 * The manager receives the message first, so that it counts as unread; then it is read into the
 * form that answersTo takes. about is spread last and can replace the defaults.
 */
const invitationTo = (ctrlType: Kind, about: object) => {
  const extra = JSON.stringify({ room_id: 'r', live_id: 'l', source: 'active', ...about });
  const message = { ctrlType, extra, sender: new UserInfo({ id: 5 }), rcMsg: { messageUId: 'm' } };
  JoinLiveInvitationManager.instance.handleJoinLiveInvitationReceived(message as PrivateMessageCtrl);
  return readInvitationMessage(message as PrivateMessageCtrl) as Invitation;
};

// Each row holds the method to call, the action number sent to the host and the refusals counted
// afterwards.
test.each([
  ['accepted', 1, 0],
  ['refused', 2, 1],
  ['expired', 0, 0],
] as const)('%s: the host learns of it', (how, told, refusals) => {
  const enter = vi.spyOn(rooms, 'jumpToRoom').mockResolvedValue(true);
  const sync = vi.spyOn(roomAction, 'doSyncInvitePopupData').mockResolvedValue(null as never);
  pace.resetRefuseTimesData();
  void answersTo(invitationTo(Kind.inviteJoinLiveRoom, { room_type: 'LIVE', from_bot: 1 }), pace, 'top')[how]();
  expect(sync).toHaveBeenCalledExactlyOnceWith(5, told, 'active');
  expect(pace.refuseTimes).toBe(refusals);
  if (how !== 'accepted') return expect(enter).not.toHaveBeenCalled();
  // from_bot is 1, so the host doesn't count as the one who invited, although the card is for a
  // live room.
  expect(enter.mock.lastCall?.[2]).toMatchObject({ beInvitedByHost: false, sourceParam: 'active' });
});

test('an invitation that was shown counts as read', () => {
  const answers = answersTo(invitationTo(Kind.inviteJoinLiveRoom, { room_type: 'LIVE' }), pace, 'alone');
  const unread = () => JoinLiveInvitationManager.instance.getUnreadInvitationList().length;
  expect(unread()).toBe(1);
  answers.shown();
  expect(unread()).toBe(0);
});

test.each([
  [Kind.inviteJoinPrivateRoom, 'PRIVATE', true],
  [Kind.inviteJoinLiveRoom, 'PRIVATE', false],
  [Kind.inviteJoinPrivateRoom, 'VOICE', false],
])('only a card that tells the price is a yes to a mic: %i to %s', (ctrlType, room_type, acceptInvite) => {
  const enter = vi.spyOn(rooms, 'jumpToRoom').mockResolvedValue(true);
  vi.spyOn(roomAction, 'doSyncInvitePopupData').mockResolvedValue(null as never);
  // accepted reaches jumpToRoom before it returns, so the call can be checked without waiting.
  void answersTo(invitationTo(ctrlType, { room_type }), pace, 'alone').accepted();
  expect(enter.mock.lastCall?.[2]).toMatchObject({ acceptInvite });
});
