import { maidianApi } from '#/api/maidian';
import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import { untilDone, untilTold } from '#/control/until_told';
import { ChatFeature } from '#/features/chat/chat_feature';
import { sendGroupEnterCornerCtrlMsg } from '#/features/chat/send_cards';
import { Dadavav } from '#/model/dadavav';
import { Group, GroupRole, JoinFlag } from '#/model/group';
import { CornerChatRoomAgent } from './club_chat_room_agent';
import { loadClub, newMemberCountOf, rolesIn, standingIn } from './club_facts';
import { myClub, setMyClub } from './my_club';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has opened the list of those who want to join their club. */
    cancel_new_member_count: undefined;
  }
}

/** Milliseconds from announcing the user's entry to showing it to the user. */
const ENTRY = 500;

/** The club of an open chat: its roles, its new applications, and the user's presence there. */
export class ClubChat extends ChatFeature {
  isMember = false;
  groupRole: GroupRole = GroupRole.member;
  /** Of all members, by user id. */
  roles: ReadonlyMap<number, GroupRole> = new Map();
  newMemberCount = 0;

  readonly #openedAt = Date.now();

  get club(): Group {
    return this.chat.about.group ?? new Group({});
  }
  get #gid() {
    return this.club.gid ?? 0;
  }
  get isManager() {
    return this.isMember && this.groupRole > GroupRole.member;
  }

  override onInit() {
    myClub.currentImScreenGroup = this.club;
    this.listen('cancel_new_member_count', () => {
      this.newMemberCount = 0;
      this.update();
    });
    void this.#enter();
    void this.#loadStanding();
    void this.#loadNewMemberCount();
    maidianApi.upload('bar_message_show', 'visit', { bar_id: this.#gid });
  }

  override onClose() {
    // While this page slides away, another club's chat may be open already.
    if (myClub.currentImScreenGroup === this.club) {
      myClub.currentImScreenGroup = undefined;
      CornerChatRoomAgent.quitCornerChatRoom();
    }
    const duration = String(Math.floor((Date.now() - this.#openedAt) / 1000));
    maidianApi.upload('blindgroup_close', 'action', { duration, gid: String(this.#gid) });
  }

  /** Joins the club's chat room, and tells the others there if the user is a member. */
  async #enter() {
    const { club } = this;
    await untilDone(this, () => loadClub(club)); // lists and links may lack its rooms
    if (this.closed) return;
    this.chat.update();
    void CornerChatRoomAgent.joinCornerChatRoom(club.cornerId);
    void this.#loadRoles();
    if (club.joinFlag !== JoinFlag.member) return;
    if (!(await sendGroupEnterCornerCtrlMsg(club))) return Logger.error('send enter corner msg error');
    this.after(ENTRY, () => {
      const me = Dadavav.instance.currentLogonUser;
      if (me) announce('enter_corner_msg', me);
    });
  }

  async #loadRoles() {
    const roles = await untilTold(this, () => rolesIn(this.#gid));
    if (!roles) return;
    this.roles = roles;
    if (this.club.joinFlag === JoinFlag.member) setMyClub(this.club, roles);
    this.update();
    this.chat.messages.update();
  }

  async #loadStanding() {
    const standing = await untilTold(this, () => standingIn(this.#gid));
    if (!standing) return;
    this.isMember = standing.isMember;
    this.groupRole = standing.role;
    this.update();
  }

  async #loadNewMemberCount() {
    this.newMemberCount = (await untilTold(this, () => newMemberCountOf(this.#gid))) ?? 0;
    this.update();
  }
}
