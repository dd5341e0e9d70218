/*
 * Turns an invitation into four functions, one for each thing that can happen to it. They share
 * the tracking data and the action token, worked out once up front, so the tracked events of one
 * invitation carry the same token. Accepting also enters the room.
 */
import { roomAction } from '#/api/room_action';
import {
  type Invitation as TrackedInvitation,
  trackInviteClickAgree,
  trackInviteClickRefuse,
  trackInviteOpenReceive,
} from '#/control/track/track_invite';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import { ActionTokenUtil } from '#/utils/action_token_util';
import type { Invitation } from './invitation_extra';
import type { InvitationPace } from './pace';
import { JoinLiveInvitationManager } from './received_invitations';

const [EXPIRED, ACCEPTED, REFUSED] = [0, 1, 2];

/** What happens when an invitation is shown, accepted, refused or expires, on a card or at the top of a page. */
export function answersTo({ extra, inviter, messageUId, way }: Invitation, pace: InvitationPace, popupType: string) {
  const { fromBot, inviteSource, liveId, requestTime, roomId, roomName, roomType, source, token } = extra;
  const actionToken = extra.actionToken || ActionTokenUtil.getRoomActionToken('invite');
  const tracked: TrackedInvitation = {
    room_id: roomId,
    live_id: liveId,
    room_type: roomType,
    invite_type: source,
    owner_uid: inviter.id,
    token,
    action_token: actionToken,
    new_action_token: actionToken,
    popup_type: popupType,
  };
  /** For live rooms only. */
  const tellInviter = (action: number) => {
    // Sent without waiting, so a slow answer doesn't hold up entering the room.
    if (way.isLive) void roomAction.doSyncInvitePopupData(inviter.id, action, source);
  };
  return {
    shown() {
      JoinLiveInvitationManager.instance.markInvitationRead(roomId);
      pace.endSilence();
      trackInviteOpenReceive({ ...tracked, rc_msg_id: messageUId });
    },
    accepted() {
      pace.resetRefuseTimesData();
      trackInviteClickAgree(tracked);
      tellInviter(ACCEPTED);
      // Built from the invitation alone, without loading the room first.
      const room = new RoomInfo({ roomId, roomType, roomName, liveId, creator: inviter });
      // The result is returned so that the caller can wait for the entry. An empty inviteSource
      // falls back to source.
      return jumpToRoom(room, 'invite', {
        token,
        actionToken,
        requestTime,
        sourceParam: inviteSource || source,
        // Accepts the mic, too, but only if the card has said that the room is private.
        acceptInvite: !!way.isPrivate && room.kind.isPrivate,
        beInvitedByHost: !!way.isLive && fromBot !== 1,
      });
    },
    refused() {
      pace.handleUserRefuseInvite();
      trackInviteClickRefuse(tracked);
      tellInviter(REFUSED);
    },
    // Running out of time is no refusal: the count in pace stays as it is, and nothing is tracked.
    expired: () => tellInviter(EXPIRED),
  };
}
