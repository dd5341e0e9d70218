import { roomAction } from '#/api/room_action';
import { untilDone } from '#/control/until_told';
import { showLiveSummary } from '#/features/private_room/going_private/live_summary';
import { fitPictures } from '#/features/room/frame/fit_pictures';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { windowInFrame } from '#/features/room/seats/seat_frame';
import { roomViews } from '#/features/room/shown_later';
import { Dadavav } from '#/model/dadavav';
import type { HostLiveSummaryModel } from '#/model/room_session';
import type { UserInfo } from '#/model/user';
import { comeToMic } from './come_to_mic';
import { HostPresence } from './host_presence';
import { MicRequests, RESERVED } from './mic_requests';

export interface PrivateRoomProps extends RoomPageProps {
  /** When the user has asked for the mic, in milliseconds. */
  requestTime?: number;
  /** The room was a live room before, with these guests on the mic. */
  convertPrivate: boolean;
  convertPrivateMaleGuest?: UserInfo;
  convertPrivateFemaleGuest?: UserInfo;
  /** The summary of that live room. */
  hostLiveSummary?: HostLiveSummaryModel;
}

/** The page of a private room. Everybody in it is on the mic, but for administrators. */
export class PrivateRoomState extends RoomPageState<PrivateRoomProps> {
  /** The guests of the live room that was turned into this one. */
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
    if (hostLiveSummary) this.after(10, () => showLiveSummary(hostLiveSummary));
  }

  override async takePart() {
    const { room } = this;
    if (room.role !== 'host') return Dadavav.instance.isAdminUser() ? undefined : comeToMic(this);
    await super.takePart();
    if (this.closed || !room.isRegistered) return;
    this.#callFormerGuests();
    if (!room.kind.hasPictures) return;
    this.own(new HostPresence(room));
    this.after(this.formerGuests.length ? RESERVED : 0, () => void room.autoInvites?.load());
  }

  /** The guests of the live room wait for this invitation. */
  #callFormerGuests() {
    const { roomId = '', liveId = '' } = this.roomInfo;
    const source = 'convert_private';
    const extra = { response_to_convert_private: 1, invite_source: source };
    const call = async (uid: number) => !(await roomAction.doSendInvite(liveId, uid, source, extra, roomId))?.isUnknown;
    for (const { id } of this.formerGuests) void untilDone(this, () => call(id));
  }

  /** Guests pay for being here, so the page never offers other rooms. */
  override get offersRooms(): boolean {
    return false;
  }

  override back(): boolean {
    const { gifts, closing } = this.room;
    if (!gifts.hiddenGiftWallByTree()) closing.handleUserCloseRoom();
    return true;
  }
}
