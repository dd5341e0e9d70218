import { roomAction } from '#/api/room_action';
import { untilDone } from '#/control/until_told';
import { showAccount } from '#/features/private_room/going_private/close_on_account';
import { fitPictures } from '#/features/room/frame/fit_pictures';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { windowInFrame } from '#/features/room/seats/seat_frame';
import { roomViews } from '#/features/room/shown_later';
import { Dadavav } from '#/model/dadavav';
import type { HostLiveSummaryModel } from '#/model/room_session';
import type { UserInfo } from '#/model/user';
import { comeToMic } from './come_to_mic';
import { HostPresence } from './host_presence';
import { MicRequests } from './mic_requests';

/** In milliseconds: so long nobody else is called to the seats of those who come along, whose network may be slow. */
const COMING = 45_000;

export interface PrivateRoomProps extends RoomPageProps {
  /** When the user has asked for the mic, in milliseconds. */
  requestTime?: number;
  /** It was a live room before, with these two on the mic. */
  convertPrivate: boolean;
  convertPrivateMaleGuest?: UserInfo;
  convertPrivateFemaleGuest?: UserInfo;
  /** What that came to. */
  hostLiveSummary?: HostLiveSummaryModel;
}

/** The page of a private room. Whoever is in it is on its mic, or looks after it. */
export class PrivateRoomState extends RoomPageState<PrivateRoomProps> {
  /** The two who come along from the live room. */
  get formerGuests(): UserInfo[] {
    const { convertPrivate, convertPrivateMaleGuest: man, convertPrivateFemaleGuest: woman } = this.props;
    return convertPrivate ? [man, woman].filter((guest) => guest !== undefined) : [];
  }

  override onInit() {
    fitPictures(this.room, windowInFrame);
    if (this.room.role === 'host') {
      this.own(new MicRequests(this));
      this.listen('show_new_year_dialog', ({ reward_round }) => void roomViews.showHostReward(reward_round));
    }
    super.onInit();
    const { hostLiveSummary } = this.props;
    if (hostLiveSummary) this.after(10, () => showAccount(hostLiveSummary));
  }

  override async takePart() {
    const { room } = this;
    if (room.role !== 'host') return Dadavav.instance.isAdminUser() ? undefined : comeToMic(this);
    await super.takePart();
    if (this.closed || !room.isRegistered) return;
    this.#callFormerGuests();
    if (!room.kind.hasPictures) return;
    this.own(new HostPresence(room));
    void room.autoInvites?.load();
    this.after(this.formerGuests.length ? COMING : 0, () => room.autoInvites?.beginInviting());
  }

  #callFormerGuests() {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const source = 'convert_private';
    const extra = { response_to_convert_private: 1, invite_source: source };
    const call = async (uid: number) => !(await roomAction.doSendInvite(liveId, uid, source, extra, roomId))?.isUnknown;
    for (const { id } of this.formerGuests) {
      this.room.requestJoinLiveUsersController.guests.welcome(id);
      void untilDone(this, () => call(id)); // they come only when they are called
    }
  }

  /** A guest pays for being here: nothing leads him elsewhere. */
  override get offersRooms(): boolean {
    return false;
  }

  override back(): boolean {
    const { gifts, closing } = this.room;
    if (!gifts.hiddenGiftWallByTree()) closing.handleUserCloseRoom();
    return true;
  }
}
