/*
 * Keeps received invitations in one array and tells the app by events when one arrives or the
 * unread ones change. A message is decoded, its room is noted on the sender, and the new entry
 * goes to the front in place of older ones from the same room or inviter. The page holds the same
 * array, so the methods change its content and never replace the array itself.
 */
import { Controller, registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { record, text } from '#/base/record';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import type { JoinLiveInvitation } from '#/model/invitation';
import { LiveInfoModel } from '#/model/live_info';
import { roomKinds } from '#/model/room_kind';

/**
 * The events carry no data; listeners read the list from the manager.
 */
declare module '#/base/events' {
  interface AppEvents {
    'join-live-invitation-received': undefined;
    'join-live-invitation-unread-count-changed': undefined;
  }
}

class InvitedRoom extends record({ roomId: text(''), liveId: text(''), roomName: text(), roomType: text('') }) {}

/** The order of invitations that came at the same time. */
const kinds = [...roomKinds.keys()];
/**
 * An unknown kind has index -1, which becomes 0 and then Infinity, so it comes last. Two unknown
 * ones yield NaN, which sort takes for equal.
 */
const rankOf = ({ roomType }: JoinLiveInvitation) => kinds.indexOf(roomType) + 1 || Infinity;

/** The list has one entry for each room and each inviter: the latest. */
export const isOtherThan =
  ({ roomId, user }: JoinLiveInvitation) =>
  (old: JoinLiveInvitation) =>
    old.roomId !== roomId && old.user.id !== user.id;

/** The invitations to other rooms since the login, whether or not a card was shown. */
export class JoinLiveInvitationManager extends Controller {
  static get instance(): JoinLiveInvitationManager {
    return registry.find(JoinLiveInvitationManager) ?? registry.put(new JoinLiveInvitationManager());
  }

  /** The page that lists them changes this array in place. */
  readonly invitations: JoinLiveInvitation[] = [];

  handleJoinLiveInvitationReceived({ sender, extra }: PrivateMessageCtrl) {
    const about = decodeExtraJson(extra);
    if (about.response_to_convert_private === 1) return; // the answer to a request, no invitation
    try {
      this.#keep(InvitedRoom.fromJson(about), sender);
    } catch (error) {
      Logger.error(`decode join live invitation extra failed with ${error}`);
    }
  }

  #keep({ roomId, liveId, roomName, roomType }: InvitedRoom, user: JoinLiveInvitation['user']) {
    if (!roomId) return;
    // This changes the sender's own object, which the entry then holds. markRoomClosed clears it
    // again.
    user.liveinfo = new LiveInfoModel({ uid: user.id, roomId, liveId, state: 1, roomType });
    const news = {
      user,
      inviteTime: Dadavav.instance.getServerTimestampInMilliseconds(),
      roomId,
      roomName,
      roomType,
      liveId,
      isRead: false,
      isRoomClosed: false,
    };
    // The filter runs before the splice empties the array. With entries for room A by user 1 and
    // room B by user 2, an invitation to B by user 1 replaces both.
    this.invitations.splice(0, Infinity, news, ...this.invitations.filter(isOtherThan(news)));
    emiter.emit('join-live-invitation-received');
    emiter.emit('join-live-invitation-unread-count-changed');
  }

  getUnreadInvitationList(): JoinLiveInvitation[] {
    return this.invitations.filter(({ isRead }) => !isRead);
  }

  markInvitationRead(roomId: string) {
    // The order stays as it is, so an entry doesn't jump away when it is read.
    for (const invitation of this.invitations) if (invitation.roomId === roomId) invitation.isRead = true;
    emiter.emit('join-live-invitation-unread-count-changed');
  }

  markAllInvitationRead() {
    for (const invitation of this.invitations) invitation.isRead = true;
    this.resort();
    emiter.emit('join-live-invitation-unread-count-changed');
  }

  /**
   * The entry is only marked and stays in the list until removeRoomClosedInvitation is called.
   */
  markRoomClosed(roomId: string) {
    for (const invitation of this.invitations) {
      if (invitation.roomId !== roomId) continue;
      invitation.isRoomClosed = true;
      invitation.user.liveinfo = undefined;
    }
  }

  removeRoomClosedInvitation() {
    this.invitations.splice(0, Infinity, ...this.invitations.filter(({ isRoomClosed }) => !isRoomClosed));
  }

  /** Unread ones first, then the latest. */
  resort() {
    // An unread entry gives 0 and a read one 1, so the difference puts the unread one first; later
    // criteria count only on a tie.
    this.invitations.sort(
      (a, b) => Number(a.isRead) - Number(b.isRead) || b.inviteTime - a.inviteTime || rankOf(a) - rankOf(b),
    );
  }
}
