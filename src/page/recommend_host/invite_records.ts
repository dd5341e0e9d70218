/*
 * Keeps the list of received invitations in step with `JoinLiveInvitationManager`. Loaded pages
 * flow from `load` through `#read` into the rows, and `took` copies them to the manager; a new
 * invitation travels the other way, from the manager through `#hear` into the rows. Both lists
 * hold the same invitation objects, so a mark that the manager sets on one shows here after an
 * update.
 */
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { PagedRows } from '#/control/paged_rows';
import { isOtherThan, JoinLiveInvitationManager } from '#/features/invitation/received_invitations';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { Dadavav } from '#/model/dadavav';
import { type JoinLiveInvitation, readInvitation } from '#/model/invitation';
import { RoomInfo } from '#/model/room';
import { ActionTokenUtil } from '#/utils/action_token_util';

const WAY = 'invite_record';

/** Invitations to rooms that the user has received. `JoinLiveInvitationManager` keeps the same list and counts the unread ones. */
export class InviteRecords extends PagedRows<JoinLiveInvitation> {
  readonly #kept = JoinLiveInvitationManager.instance;

  override onInit() {
    // Shows what is already known before the base class starts. The copy matters because `#keep`
    // changes the manager's array in place.
    this.arrange(() => [...this.#kept.invitations]);
    super.onInit();
    this.listen('join-live-invitation-received', () => this.#hear());
    this.listen('join-live-invitation-unread-count-changed', () => this.update());
  }

  /** Taps are ignored while another room is being entered. */
  readonly open = this.own(
    new Act(async (invitation: JoinLiveInvitation, position: number) => {
      // Read before anything is marked, so that the statistics tell the state in which the user
      // saw the invitation.
      const { isRead, isRoomClosed, liveId, roomId, roomName, roomType, user } = invitation;
      maidianApi.upload('invite_record_click', 'click', {
        'state ': isRead ? 'read' : 'unread', // the server's key ends in a blank
        room_state: isRoomClosed ? 'close' : 'open',
        position: String(position + 1),
      });
      // A closed room cannot be entered, so the tap opens the inviter's page and leaves the read
      // mark alone.
      if (isRoomClosed) return void jumpUtil.jumpToUserDataPage(user);
      this.#kept.markInvitationRead(roomId);
      const actionToken = ActionTokenUtil.getRoomActionToken(WAY);
      const room = new RoomInfo({ roomId, roomName, liveId, roomType });
      await jumpToRoom(room, WAY, { actionToken });
      // `isOver` is known once the jump has ended, hence the check after the `await`.
      if (room.isOver) this.#kept.markRoomClosed(roomId);
      this.update();
    }),
  );

  readonly shown = ({ liveId, roomId }: JoinLiveInvitation) => {
    const token = ActionTokenUtil.getRoomActionToken(WAY);
    maidianApi.upload('invite_record_show', 'visit', { new_action_token: token, live_id: liveId, room_id: roomId });
  };

  /**
   * The time is part of the key because one user can invite more than once.
   */
  protected override idOf({ inviteTime, user }: JoinLiveInvitation) {
    return `${user.id} ${inviteTime}`;
  }

  /**
   * `from` is the timestamp of the previous answer, 0 for the first page. Without `has_more` equal
   * to 1 and a timestamp, `next` is undefined and paging ends.
   */
  protected override async load(from = 0) {
    const answer = await roomAction.doGetJoinLiveInvitationList(from);
    const page = answer.read(({ has_more, list, timestamp }) => ({
      items: (Array.isArray(list) ? list : []).flatMap((json) => this.#read(json)),
      next: has_more === 1 && timestamp ? Number(timestamp) : undefined,
    }));
    // If nothing could be read, the answer itself goes back in place of a page.
    return page ?? answer;
  }

  /** Invitations from before the start of the app count as read, as do those that the user has seen. */
  #read(json: unknown): JoinLiveInvitation[] {
    const invitation = readInvitation(json);
    if (!invitation) return [];
    // Matched by room, not by user or time: a further invitation to a room that was already read
    // counts as read too.
    const known = this.#kept.invitations.find(({ roomId }) => roomId === invitation.roomId);
    const isOld = invitation.inviteTime < Dadavav.instance.serverToldAt;
    return [{ ...invitation, isRead: isOld || !!known?.isRead }];
  }

  protected override took() {
    this.#keep(this.rows);
  }

  /**
   * Relies on the manager putting the newest invitation first. `isOtherThan` drops the row that it
   * replaces, so it does not appear twice.
   */
  #hear() {
    const [news] = this.#kept.invitations;
    if (news) this.arrange((rows) => this.#keep([news, ...rows.filter(isOtherThan(news))]));
  }

  #keep(rows: readonly JoinLiveInvitation[]) {
    // Empties and refills the same array, so whoever holds a reference to it sees the change. The
    // rows are returned for `arrange` to use.
    this.#kept.invitations.splice(0, Infinity, ...rows);
    return rows;
  }
}

const MINUTE = 60_000;

/** How long ago an invitation came. */
export function getInviteTimeDiff(time: number): string {
  // Rounds down at each step: 90 minutes give 1 hour, 1500 minutes give 25 hours and so 1 day.
  // Less than a minute, or a time ahead of the server's, becomes 1 minute.
  const minutes = Math.floor((Dadavav.instance.getServerTimestampInMilliseconds() - time) / MINUTE);
  const hours = Math.floor(minutes / 60);
  if (hours >= 24) return `${Math.floor(hours / 24)}天前`;
  return hours > 0 ? `${hours}小时前` : `${Math.max(1, minutes)}分钟前`;
}
