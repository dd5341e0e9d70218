import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { FREE_MIC, showInviteWrap } from '#/components/invite_wrap';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TestABManager } from '#/control/config/test_ab_manager';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackInviteClickAgree, trackInviteClickRefuse, trackInviteOpenReceive } from '#/control/track/track_invite';
import { placeOf } from '#/control/track/track_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { showMatchmakersKeptOff } from '../matchmakers_kept_off';
import { getPriceTerm, getRequestTerms } from '../mic/join_live_texts';
import { type Reactions, toMe } from '../reactions';
import { RoomFeature } from '../room_feature';

/** Invitations to the mic: sent by the host, or automatically by the host's app, and shown to the invited user. */
export class RoomInvitations extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.inviteJoinLive]: toMe(({ sender }, { auto_invite, role = '' }) => {
      if (TestABManager.disabledInviteJoinInLiveRoom()) return;
      if (this.kind.hasAuction) this.room.auctionInvitations?.onInviteJoinLive(sender, String(role));
      else this.onInviteJoinLive(sender, auto_invite === 1);
    }),
  };

  isInviteJoinLiveDialogShowing = false;
  isAutomaticInvite = false;
  #closeCard = () => {};

  // The host.

  /** A user who has already asked for the mic is let in instead. Returns whether an invitation was sent. */
  async sendInviteLiveRequestCtrlMsg(user: UserInfo, { autoInvite = false } = {}): Promise<boolean> {
    if (!user.id) return false;
    if (DorvZTConfigManager.instance.isHostProhibit && this.kind.hasMatchmaker && user.role === 1) {
      if (!autoInvite) void showMatchmakersKeptOff();
      return false;
    }
    const { requestJoinLiveUsersController: applicants } = this.room;
    const request = applicants.checkUserHasRequestToJoinLive(user.id);
    if (request && applicants.canResponseRequestDirectly(user)) return applicants.responseToRequestUser(request);
    maidianApi.upload('invite_send', 'click', {
      ...placeOf(this.roomInfo),
      invite_type: 'live',
      to_uid: user.id,
      invite_way: autoInvite ? 'automatic' : 'active',
    });
    return this.tellInvited(user.id, { autoInvite });
  }

  /** `role`: in an auction. */
  async tellInvited(uid: number, { autoInvite = false, role }: { autoInvite?: boolean; role?: string } = {}) {
    const extra = { auto_invite: autoInvite ? 1 : 0, ...(role && { role }) };
    return !!(await this.room.sending.tellUser(uid, Kind.inviteJoinLive, extra));
  }

  // The invited user.

  /** The user can come to the mic in another way while the card is open. */
  override onJoinLive() {
    this.#closeCard();
  }

  onInviteJoinLive(sender: UserInfo, autoInvite: boolean) {
    Logger.info(`invite from host name: ${sender.nick}, id: ${sender.id}, autoInvite: ${autoInvite}`);
    if (this.room.role === 'audience') this.showInviteJoinLiveAlertDialog(sender, autoInvite);
  }

  /** Shows one card at a time, and none if the user has already asked for the mic. */
  showInviteJoinLiveAlertDialog(sender: UserInfo, autoInvite: boolean) {
    this.isAutomaticInvite = autoInvite;
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    if (
      this.isInviteJoinLiveDialogShowing ||
      this.room.applying.isRequestJoinLive ||
      this.room.applying.checkUserHasRequestToJoinLive(me)
    )
      return;
    const host = sender.gender === Gender.male ? '月老' : '红娘';
    this.isInviteJoinLiveDialogShowing = true;
    const about = (uid: number) => ({
      ...placeOf(this.roomInfo),
      invite_type: autoInvite ? 'room_automatic' : 'room_active',
      owner_uid: uid,
      token: this.roomInfo.token,
      action_token: this.room.actionAgent.actionToken,
    });
    trackInviteOpenReceive(about(sender.id));
    const close = showInviteWrap({
      sendUser: sender,
      content: `${host} ${sender.nick} 邀请你上麦，是否接受上麦邀请？`,
      terms: this.#getTerms(autoInvite),
      acceptText: this.#getAcceptJoinLiveInviteBtnText(autoInvite),
      onAccept: () => {
        if (this.room.isRegistered && this.room.role === 'audience') this.#accept(autoInvite);
        trackInviteClickAgree(about(this.roomInfo.creatorId));
      },
      onRefuse: () => trackInviteClickRefuse(about(this.roomInfo.creatorId)),
      onDismiss: () => {
        this.isInviteJoinLiveDialogShowing = false;
        this.#closeCard();
      },
    });
    this.#closeCard = this.atClose(close);
  }

  /** In chat rooms the user takes a slot; elsewhere the host is asked. */
  #accept(autoInvite: boolean) {
    const { applying, chatRoom } = this.room;
    const me = Dadavav.instance.currentLogonUser;
    if (!chatRoom)
      void applying.requestJoinLive({ beInvitedByHost: true, manual: true, responseToAutoInvite: autoInvite });
    else if (me) void chatRoom.slots.handleAcceptUserJoinLive(me);
  }

  /** After an automatic invitation the host still has to let the user in, unless the server says otherwise. */
  #onlyAsks(autoInvite: boolean) {
    return autoInvite && this.roomInfo.joinRoomConfig?.autoInviteFlag !== 0;
  }

  #getTerms(autoInvite: boolean): string {
    if (this.#onlyAsks(autoInvite)) return getRequestTerms(this.room);
    const price = getPriceTerm(this.room);
    return price && `上麦${price}`;
  }

  #getAcceptJoinLiveInviteBtnText(autoInvite: boolean): string {
    if (this.room.chatRoom) return FREE_MIC;
    if (this.#onlyAsks(autoInvite)) return '申请上麦';
    const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
    return isWoman && !getPriceTerm(this.room) ? FREE_MIC : '接受相亲';
  }
}
