import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { int, record, text } from '#/base/record';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';

/** What an invitation to another room tells. Of the guests on the mic only live rooms tell. */
class InvitationExtra extends record({
  roomId: text(''),
  liveId: text(''),
  roomType: text(''),
  roomName: text(''),
  /** Addresses of pictures that say what the inviter and the guests are to the user. */
  inviterTag: text(''),
  femaleGuestTag: text(''),
  maleGuestTag: text(''),
  source: text('active'),
  inviteSource: text(''),
  token: text(''),
  actionToken: text(''),
  requestTime: int(-1),
  inviteMsg: text(),
  /** 1: the server has chosen the user, not the inviter. */
  fromBot: int(0),
  /** 1: the room that he is in goes on as a private one. */
  responseToConvertPrivate: int(0),
  femaleGuestId: int(0),
  maleGuestId: int(0),
}) {
  /** Who on the mic might please the user, and what they are to him. */
  guest(): { id: number; tag: string } | undefined {
    const { gender } = Dadavav.instance.currentLogonUser ?? {};
    if (this.femaleGuestId > 0 && gender === Gender.male) return { id: this.femaleGuestId, tag: this.femaleGuestTag };
    if (this.maleGuestId > 0 && gender === Gender.female) return { id: this.maleGuestId, tag: this.maleGuestTag };
  }

  /** The invitation only names the guest's id: who sits there is asked of the server. */
  async loadGuest(): Promise<UserInfo | undefined> {
    const id = this.guest()?.id;
    if (!id) return;
    const answer = await roomAction.doGetRoomInfo(this.roomId, this.liveId);
    const seats = answer.read((data) => RoomInfo.fromJson(data).linkUser);
    return Object.values(seats ?? {}).find((seated) => seated.id === id);
  }
}

/** What is special about a kind of invitations. */
interface Way {
  /** To a room for three: it may tell of the guests there, and the inviter learns what became of it. */
  isLive?: boolean;
  isPrivate?: boolean;
  /** The reason that the statistics get when a test group sees no such invitations. */
  disabled?: string;
}

const ways: Partial<Record<Kind, Way>> = {
  [Kind.inviteJoinLiveRoom]: { isLive: true, disabled: 'disabledInvitePopInLiveRoom' },
  [Kind.inviteJoinPrivateRoom]: { isPrivate: true, disabled: 'disabledInvitePrivateRoomMsg' },
  [Kind.inviteJoinSevenRoom]: { disabled: 'disabledInviteJoinSevenRoomMsg' },
  [Kind.inviteJoinVoiceRoom]: {},
  [Kind.inviteJoinPrivateVoiceRoom]: { isPrivate: true },
};

/** An invitation as the app goes on with it. */
export interface Invitation {
  way: Way;
  inviter: UserInfo;
  extra: InvitationExtra;
  /** Of the message that brought it. */
  messageUId: string;
  /** The user has asked this host for the mic, and she lets him come. */
  isAwaited: boolean;
}

/** Nothing where it can't be read. */
export function readInvitationMessage(message: PrivateMessageCtrl): Invitation | undefined {
  const { ctrlType, sender: inviter, rcMsg } = message;
  const way = ways[ctrlType];
  const told = decodeExtraJson(message.extra);
  if (!way || !told.room_id) return;
  try {
    const extra = InvitationExtra.fromJson(told);
    const isAwaited = privateRoomRequests.isAnswer(told, rcMsg.senderUserId);
    return { way, inviter, extra, messageUId: rcMsg.messageUId, isAwaited };
  } catch (error) {
    Logger.error(`read invitation failed with ${error}`);
  }
}
