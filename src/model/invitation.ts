import { bare, int, listOf, nested, record, seconds } from '#/base/record';
import { UserInfo } from './user';

const invitation = record({ user: nested(() => UserInfo), inviteTime: seconds });

/** To the mic of another user's room. */
export interface JoinLiveInvitation {
  user: UserInfo;
  /** In milliseconds. */
  inviteTime: number;
  roomId: string;
  roomName?: string;
  roomType: string;
  liveId: string;
  isRead: boolean;
  isRoomClosed: boolean;
}

/** Nothing without an inviter who is in a room. */
export function readInvitation(json: unknown): JoinLiveInvitation | undefined {
  const { user, inviteTime } = invitation.fromJson(json);
  if (!user?.liveinfo) return;
  const { roomId = '', roomType = '', liveId = '' } = user.liveinfo;
  return { user, inviteTime, roomId, roomType, liveId, isRead: false, isRoomClosed: false };
}

/** An application for the mic. */
export interface RequestJoinLiveUser {
  user: UserInfo;
  /** In milliseconds, by this device. */
  requestTime: number;
  /** How the user came into the room, and which invitation led here; both are empty for applications from inside. */
  jumpSource: string;
  inviteSource: string;
  requestMsgVersion: number;
}

/** How often invitations may be shown, in seconds. */
export class InviteJoinLiveConfigModel extends record({
  showFrequency: int(30),
  privateShowFrequency: int(30),
  /** So many refusals bring silence, 0 none. */
  refuseCount: int(0),
  silence: int(0),
}) {}

class AutoInviteRangeFrequencyConfig extends record({
  min: int(0),
  max: int(-1),
  /** In seconds; 0 sends none. */
  frequency: int(10),
}) {}

/** Invitations that a private room sends by itself, by the gender of the free seat. Only the first entry counts. */
export class AutoInviteConfig extends record(
  bare({
    female: listOf(() => AutoInviteRangeFrequencyConfig),
    male: listOf(() => AutoInviteRangeFrequencyConfig),
  }),
) {}
