import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { Obs } from '#/base/observable';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { Reactions } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import type { CompanyUser } from '#/model/listed_users';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { askedBy } from '#/utils/dialog_util';

const SECOND = 1000;
/** Milliseconds between two updates of the clock. */
const CLOCK = 200;
/** The server's answers to a heartbeat once the call is over. */
const OVER = [1509, 1510];

/** The call in a room for two: its clock, its heartbeat, waiting for the other one, and hanging up. */
export class CompanyRoomCall extends RoomFeature {
  override readonly reactions: Reactions = {
    // The other one has hung up. The room may be that of an earlier call, whose messages don't count.
    [Kind.leaveChatRoom]: ({ sender, sentTime }) =>
      sender.id === this.peer?.id && sentTime >= this.room.messageAgent.enteredAt && void this.hangUp(),
  };

  /** The man, who pays. */
  companyUser?: CompanyUser;
  /** How long the call has lasted since both were there. */
  readonly callSeconds = new Obs(0);
  #since = 0;
  /** When the user began to wait for the other one, in milliseconds. Infinity: the other one has come. */
  #aloneSince = Infinity;
  #closeQuestion?: () => void;

  /** The woman's seat is the first. */
  get peerSeat() {
    return this.room.onLiveUsersController.onLiveItems[this.room.isOwner ? 1 : 0];
  }
  get isPeerThere() {
    return !!this.peerSeat?.onLiveUser;
  }
  /** The other one, also while the seat is empty. */
  get peer(): UserInfo | undefined {
    return this.peerSeat?.onLiveUser?.publisher ?? (this.room.isOwner ? this.companyUser : this.roomInfo.creator);
  }

  /** Each of the two has one seat, and nobody else has any. */
  isSeatOf(uid: number | undefined, pos: number): boolean {
    const man = this.companyUser?.id;
    const { creatorId: woman } = this.roomInfo;
    return pos === 0 ? !woman || uid === woman : uid !== woman && (!man || uid === man);
  }

  override onJoinLive() {
    const { heartBeatInterval = 0 } = this.roomInfo;
    if (heartBeatInterval > 0) {
      void this.#beat();
      this.every(heartBeatInterval * SECOND, () => void this.#beat());
    }
    if (!this.isPeerThere) this.#aloneSince = Date.now();
    this.every(SECOND, () => void this.#checkPeer());
    this.every(CLOCK, () => this.#count());
  }

  override onSeatTaken({ publisher }: LiveRoomOnLiveUser) {
    if (publisher?.id !== this.peer?.id) return;
    this.#aloneSince = Infinity;
    this.#closeQuestion?.();
  }

  /** The two begin a new call in the same room. */
  restart() {
    this.#since = 0;
    this.callSeconds.value = 0;
  }

  #count() {
    const areBothThere = this.room.onLiveUsersController.onLiveItems.every(({ onLiveUser }) => onLiveUser);
    if (!this.#since && !areBothThere) return;
    if (!this.#since) Logger.info(`company call live id: ${this.roomInfo.liveId} starts`);
    this.#since ||= Date.now();
    this.callSeconds.value = Math.floor((Date.now() - this.#since) / SECOND);
  }

  /** Tells the server that the user is in the call. */
  async #beat() {
    const seat = this.room.getSelfLiveItemController();
    const { roomId, liveId = '', creatorId } = this.roomInfo;
    if (!seat) return;
    const answer = await this.whileOpen(roomAction.doPostHeartBeat(liveId, seat.position, creatorId));
    if (answer && OVER.includes(answer.errorCode)) await this.room.closing.handleCloseLiveRoom(roomId, liveId);
  }

  /** Asks a user who has waited for long whether to hang up. */
  async #checkPeer() {
    const seconds = Math.floor((Date.now() - this.#aloneSince) / SECOND);
    if (this.#closeQuestion || seconds <= DorvZTConfigManager.instance.companyRoomCheckPeerUserJonLiveDuration) return;
    const title = '检测到对方连接超时，可能无法加入当前通话，是否结束当前通话？';
    const buttons = { confirmText: '立即挂断', cancelText: '再等等看', destructive: true };
    const ask = () => showConfirmDialog({ title, ...buttons });
    const isEnough = await askedBy(this, ask, (close) => {
      this.#closeQuestion = close;
      return () => {
        this.#closeQuestion = undefined;
      };
    });
    if (!isEnough) return;
    this.#aloneSince = Infinity;
    await this.hangUp();
  }

  /** Ends the call. An administrator who only watches just leaves. */
  async hangUp() {
    if (!this.room.isRegistered) return;
    const { closing, exits, mic, role } = this.room;
    if (role === 'host') return void closing.handleHostCloseRoom(); // it lasts as long as the page that follows
    if (role === 'guest') await mic.handleGuestOffLive();
    await exits.handleAudienceLeaveRoom();
  }
}
