import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { isMe } from '#/model/dadavav';
import type { Gender } from '#/model/gender';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { type Reactions, toRoom } from '../reactions';
import { RoomFeature } from '../room_feature';

/** Milliseconds after entering until the host's app invites a user to the mic. */
const LOOK_AROUND = 10_000;
/** Milliseconds after a seat has become free until the host's app invites those who wait. */
const BREATH = 5000;
/** The jump sources of users who have followed an invitation or a reminder. */
const REFERRED = ['invite', 'reminder'];

/** A user whom the app is to invite. Ends with the invitation, or when the user comes to the mic or leaves. */
interface Arrival {
  /** When the user entered, in milliseconds. */
  since: number;
  cancelInvitation: () => void;
}

/** In a matchmaker's room, her app invites those who enter to the mic. */
export class RoomArrivals extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.joinChatRoom]: toRoom(({ sender }, extra) => this.onUserJoinRoom(sender, extra)),
    [Kind.leaveChatRoom]: ({ sender }) => this.#forget(sender.id),
  };

  readonly #arrivals = new Map<number, Arrival>();
  /** By gender: cancels the invitations to the free seat. */
  readonly #seatTimers = new Map<Gender, () => void>();

  get #invitesByItself(): boolean {
    return this.room.role === 'host' && this.kind.hasMatchmaker && this.room.actionAgent.isSendInvitation;
  }

  /** `extra`: how the user has come, and whether and after how many seconds the user's app asks for an invitation. */
  onUserJoinRoom(user: UserInfo, { jump_source, auto_invite_type, auto_invite_time }: Json = {}) {
    const { isOpenAutoInvite, autoInviteTime } = DorvZTConfigManager.instance;
    if (!this.#invitesByItself || isMe(user.id) || user.isHidingNoble || this.room.checkUserOnLive(user.id)) return;
    this.#forget(user.id);
    const isReferred = REFERRED.includes(String(jump_source));
    if (!isOpenAutoInvite || (isReferred && auto_invite_type !== true)) return;
    const delay = isReferred ? Number(auto_invite_time ?? autoInviteTime) * 1000 : LOOK_AROUND;
    const cancelInvitation = this.after(delay, () => {
      if (this.room.isRegistered && this.room.applying.checkUserCanJoinLiveDirectly(user)) this.#invite(user);
    });
    this.#arrivals.set(user.id, { since: Date.now(), cancelInvitation });
  }

  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    this.#forget(publisher?.id ?? 0);
  }

  override onSeatLeft({ publisher }: LiveRoomOnLiveUser) {
    const gender = publisher?.gender;
    if (!this.#invitesByItself || !gender) return;
    this.#seatTimers.get(gender)?.();
    this.#seatTimers.set(
      gender,
      this.after(BREATH, () => void this.#inviteThoseWhoWait(gender)),
    );
  }

  async #inviteThoseWhoWait(gender: Gender) {
    const waiting = [...this.#arrivals].filter(([, { since }]) => Date.now() - since > LOOK_AROUND);
    for (const [uid] of waiting) {
      const user = await UserCacheManager.instance.loadUserInfo(uid, { source: 'check_invite_user' });
      if (!this.room.isRegistered) return;
      if (user?.gender === gender && this.#arrivals.has(uid)) this.#invite(user);
    }
  }

  #invite(user: UserInfo) {
    this.#forget(user.id);
    void this.room.invitations.sendInviteLiveRequestCtrlMsg(user, { autoInvite: true });
  }

  #forget(uid: number) {
    this.#arrivals.get(uid)?.cancelInvitation();
    this.#arrivals.delete(uid);
  }
}
