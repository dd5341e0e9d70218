import { cornerAction } from '#/api/corner_action';
import { maidianApi } from '#/api/maidian';
import { announce } from '#/api/request';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { untilDone, untilTold } from '#/control/until_told';
import { ChatFeature } from '#/features/chat/chat_feature';
import { sendGroupEnterCornerCtrlMsg } from '#/features/chat/send_cards';
import { Dadavav } from '#/model/dadavav';
import { BlindNewMemberCount, Group, GroupRole, JoinFlag } from '#/model/group';
import { CornerChatRoomAgent } from './club_chat_room_agent';
import { learnClub, newMembersOf, rolesIn, standingIn } from './club_facts';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has looked at who wants to join his club. */
    cancel_new_member_count: undefined;
  }
}

/** Milliseconds until the message service has told the others. */
const ENTRY = 500;

/** Open club chats, the last one on top: the user is present in that club only. */
const open: ClubChat[] = [];

/** The user has given somebody another role in this club. */
export function noteRole(gid: number, uid: number, role: GroupRole) {
  for (const about of open) {
    if (about.club.gid !== gid) continue;
    change(about, () => about.roles.set(uid, role));
    about.update();
    about.chat.messages.update();
  }
}

/** What the user is to the club whose chat is open, and his presence there. */
export class ClubChat extends ChatFeature {
  isMember = false;
  groupRole: GroupRole = GroupRole.member;
  /** Who has a role here, by user id. */
  roles = new Map<number, GroupRole>();
  /** Who has asked to join since the user last looked. */
  newMembers = new BlindNewMemberCount({ count: 0 });

  #hasEntered = false;
  readonly #openedAt = Date.now();

  get club(): Group {
    return this.chat.about.group ?? new Group({});
  }
  get #gid() {
    return this.club.gid ?? 0;
  }
  get isOnTop() {
    return open.at(-1) === this;
  }
  get isManager() {
    return this.isMember && this.groupRole > GroupRole.member;
  }

  override onInit() {
    open.push(this);
    this.#lead();
    this.listen('cancel_new_member_count', () => {
      change(this, () => {
        this.newMembers = new BlindNewMemberCount({ count: 0 });
      });
      this.update();
    });
    this.listen('corner-status-changed', (gid) => void (gid === this.#gid && this.#renew()));
    void this.#enter();
    void this.#renew();
    void this.#learnRole();
    void this.#learnNewMembers();
    maidianApi.upload('bar_message_show', 'visit', { bar_id: this.#gid });
  }

  override onClose() {
    open.splice(open.indexOf(this), 1);
    const below = open.at(-1);
    if (below) {
      below.#lead();
    } else {
      Dadavav.instance.currentImScreenGroup = undefined;
      CornerChatRoomAgent.quitCornerChatRoom();
    }
    const duration = String(Math.floor((Date.now() - this.#openedAt) / 1000));
    maidianApi.upload('blindgroup_close', 'action', { duration, gid: String(this.#gid) });
  }

  /** This club is the one that the app has to do with now. */
  #lead() {
    const app = Dadavav.instance;
    app.currentImScreenGroup = this.club;
    void CornerChatRoomAgent.joinCornerChatRoom(this.club.cornerId);
    if (this.club.joinFlag !== JoinFlag.member) return;
    app.myCorner = this.club;
    app.cornerRoleMap = this.roles;
    app.myCornerRole = this.roles.get(app.currentLogonUser?.id ?? 0) ?? GroupRole.member;
  }

  /** Members are announced to the others, once they are known to be some. */
  async #enter() {
    const { club } = this;
    if (this.#hasEntered || club.joinFlag !== JoinFlag.member) return;
    this.#hasEntered = true;
    void this.#learnRoles();
    const isTold = await sendGroupEnterCornerCtrlMsg(club);
    if (!isTold) return Logger.error('send enter corner msg error');
    this.after(ENTRY, () => {
      const me = Dadavav.instance.currentLogonUser;
      if (me && this.isOnTop) announce('enter_corner_msg', me);
    });
  }

  /** Links and lists know little of a club, or something old. */
  async #renew() {
    const { club } = this;
    await untilDone(this, () => learnClub(club, cornerAction.doGetCornerInfo(this.#gid)));
    if (this.closed) return;
    if (this.isOnTop) this.#lead();
    this.chat.update();
    void this.#enter();
  }

  async #learnRoles() {
    const take = (roles = this.roles) => {
      this.roles = roles;
    };
    await untilTold(this, () => learn(this, rolesIn(this.#gid), take));
    if (this.isOnTop) this.#lead();
    this.update();
    this.chat.messages.update();
  }

  async #learnRole() {
    const standing = await untilTold(this, () => standingIn(this.#gid));
    if (!standing) return;
    this.isMember = standing.isMember;
    this.groupRole = standing.role;
    this.update();
  }

  async #learnNewMembers() {
    const take = (count = this.newMembers) => {
      this.newMembers = count;
    };
    await untilTold(this, () => learn(this, newMembersOf(this.#gid), take));
    this.update();
  }
}
