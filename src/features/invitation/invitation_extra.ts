import { Logger } from '#/base/logger';
import { given, int, type Json, record, text } from '#/base/record';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';

/** The content of an invitation to another room. */
class InvitationExtra extends record({
  roomId: text(''),
  liveId: text(''),
  roomType: text(''),
  roomName: text(''),
  /** Address of a picture that says what the inviter is to the user. */
  inviterTag: text(''),
  source: text('active'),
  inviteSource: text(''),
  token: text(''),
  actionToken: text(''),
  requestTime: int(-1),
  inviteMsg: text(),
  /** 1: the server has chosen the user, not the inviter. */
  fromBot: int(0),
  /** 1: the host of the user's room turns it into a private one. */
  responseToConvertPrivate: int(0),
}) {}

/** A guest on the mic of a live room. */
class InvitingGuest extends record({
  id: int(0),
  name: text(''),
  age: int(999),
  avatar: text(''),
  location: text(''),
  /** Address of a picture that says what the guest is to the user. */
  tag: text(''),
  gender: given<Gender>(),
}) {}

/** The guest of the opposite sex, whose keys begin with "female_guest_" or "male_guest_". */
function guestOf(told: Json): InvitingGuest | undefined {
  const own = Dadavav.instance.currentLogonUser?.gender;
  if (own !== Gender.male && own !== Gender.female) return;
  const [prefix, gender] = own === Gender.male ? ['female', Gender.female] : ['male', Gender.male];
  const keys = ['id', 'name', 'age', 'avatar', 'location', 'tag'];
  const about = Object.fromEntries(keys.map((key) => [key, told[`${prefix}_guest_${key}`]]));
  const guest = InvitingGuest.fromJson(about, { gender });
  return guest.id > 0 ? guest : undefined;
}

/** The server is only asked if the invitation lacks the guest's name or portrait. */
export async function loadGuest({ id, name: nick, age, avatar: portrait, location, gender }: InvitingGuest) {
  if (nick && portrait && age > 0) return new UserInfo({ id, nick, age, portrait, location, gender });
  return UserCacheManager.instance.loadUserInfo(id, { source: 'invitation_load_guest' });
}

/** What is special about a kind of invitations. */
interface Way {
  /** To a room for three: it contains the guests there, and the inviter is told the user's answer. */
  isLive?: boolean;
  isPrivate?: boolean;
  /** Set if a test group can be spared such invitations: what the statistics are told then. */
  testReason?: string;
}

const ways: Partial<Record<Kind, Way>> = {
  [Kind.inviteJoinLiveRoom]: { isLive: true, testReason: 'disabledInvitePopInLiveRoom' },
  [Kind.inviteJoinPrivateRoom]: { isPrivate: true, testReason: 'disabledInvitePrivateRoomMsg' },
  [Kind.inviteJoinSevenRoom]: { testReason: 'disabledInviteJoinSevenRoomMsg' },
  [Kind.inviteJoinVoiceRoom]: {},
  [Kind.inviteJoinPrivateVoiceRoom]: { isPrivate: true },
};

export interface Invitation {
  way: Way;
  inviter: UserInfo;
  extra: InvitationExtra;
  guest?: InvitingGuest;
  /** The id of its message. */
  messageUId: string;
  /** The answer to the user's own request for this room's mic. */
  isAwaited: boolean;
}

/** Undefined if it can't be read. */
export function readInvitationMessage(message: PrivateMessageCtrl): Invitation | undefined {
  const { ctrlType, sender: inviter, rcMsg } = message;
  const way = ways[ctrlType];
  const told = decodeExtraJson(message.extra);
  if (!way || !told.room_id) return;
  try {
    const extra = InvitationExtra.fromJson(told);
    const guest = way.isLive ? guestOf(told) : undefined;
    const isAwaited = privateRoomRequests.isAnswer(told, rcMsg.senderUserId);
    return { way, inviter, extra, guest, messageUId: rcMsg.messageUId, isAwaited };
  } catch (error) {
    Logger.error(`read invitation failed with ${error}`);
  }
}
