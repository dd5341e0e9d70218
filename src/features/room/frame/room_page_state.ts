import { Controller, registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, type Route } from '#/base/navigation';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import type { RoomInfo } from '#/model/room';
import type { RoomUser } from '#/model/room_user';
import { dismissKeyToast, inPlainWords, showToastWidget } from '#/utils/toast/toast_util';
import { showRecommendedRooms } from '../recommended_rooms';
import { RoomController } from '../room_controller';
import { joinRoom, takePart } from './join_room';
import { RoomEvents } from './room_events';

declare module '#/base/events' {
  interface AppEvents {
    /** The page of a room has gone: what rested meanwhile may go on. */
    'refresh-recommend-timer': undefined;
  }
}

export interface RoomPageProps {
  roomInfo: RoomInfo;
  /** The user, and the role to enter with. */
  roomUser: RoomUser;
  /** The user has accepted the host's invitation to the mic. */
  beInvitedByHost?: boolean;
  /** The user has agreed to be seen and heard on the mic. */
  acceptInvite?: boolean;
  /** Where the user comes from, for the server and the others in the room, and details about it. */
  jumpSource?: string;
  sourceParam?: string;
  actionToken?: string;
  /** The server has let the user in already, and the room's controller stands in the registry. */
  skipJoinMorvaRoom?: boolean;
}

/** Two presses of the back key within this time lead out of a room. */
const TWICE = 2000;

/**
 * The page of a room of any kind, without its looks. It ends with the room, and the room with it, whichever way either
 * ends. What only one kind does is in a class that extends it.
 */
export class RoomPageState<Props extends RoomPageProps = RoomPageProps> extends Controller {
  readonly room: RoomController;
  phase: 'waiting' | 'entering' | 'entered' | 'failed' = 'waiting';
  joinFailedMessage = '';
  /** The server has enough other rooms to recommend. */
  canShowRecommend = false;
  /** Set while a second press of the back key leaves the room. Ends that. */
  #forgetPress?: () => void;
  #isShowingRooms = false;

  constructor(
    readonly props: Props,
    readonly route: Route,
  ) {
    super();
    const { roomInfo, roomUser, jumpSource, skipJoinMorvaRoom } = props;
    const known = skipJoinMorvaRoom ? registry.find(RoomController, roomInfo.roomId) : undefined;
    this.room = known ?? new RoomController(roomInfo, roomUser.role, { jumpSource });
    if (props.acceptInvite) this.room.publishing.agree();
  }

  get roomInfo(): RoomInfo {
    return this.room.roomInfo;
  }

  /** Why the user couldn't enter the room. */
  get failure(): string | undefined {
    return this.phase === 'failed' ? this.joinFailedMessage || '加入直播间失败' : undefined;
  }
  /** A cover hides the room. */
  get isCovered(): boolean {
    return this.phase === 'failed';
  }

  override onInit() {
    void this.enter();
  }

  /** Puts the room's controller into the registry, in the place of one that an earlier page of the room has left. */
  protected register() {
    const { roomId } = this.roomInfo;
    const other = registry.find(RoomController, roomId);
    if (other === this.room) return;
    if (other) registry.delete(RoomController, roomId);
    registry.put(this.room, roomId);
  }

  async enter() {
    this.phase = 'entering';
    this.register();
    await joinRoom(this);
  }

  entered() {
    this.phase = 'entered';
    this.update();
  }

  /** The streams play: time for the rest. */
  settled() {
    if (this.closed) return;
    this.own(new RoomEvents(this));
  }

  /** Starts the host's stream, or brings a guest back to the mic and announces the user. */
  takePart(): Promise<void> {
    return takePart(this);
  }

  /** Whether the page stays where its room can't be entered. */
  protected get staysAfterFailure(): boolean {
    return false;
  }

  failed(why: string) {
    this.phase = 'failed';
    this.joinFailedMessage = inPlainWords(why);
    this.update();
    if (!this.staysAfterFailure) this.close();
  }

  /** Removes this page; what lies above it stays. */
  close() {
    nav.remove(this.route);
  }

  /** The back key. */
  back(): boolean {
    const { room } = this;
    if (this.phase === 'waiting') return false;
    if (room.gifts.hiddenGiftWallByTree()) return true;
    if (PrivacyGlobalManager.instance.privacyState === 'close' || room.role !== 'audience')
      room.closing.handleUserCloseRoom();
    else if (this.#forgetPress) void room.exits.handleAudienceLeaveRoom();
    else {
      this.#forgetPress = this.after(TWICE, () => (this.#forgetPress = undefined));
      showToastWidget('再按一次退出直播间', { key: this });
      this.showRecommendedRooms();
    }
    return true;
  }

  /** Only viewers who haven't turned recommendations off are shown other rooms. */
  get offersRooms(): boolean {
    const isWanted = PrivacyGlobalManager.instance.privacyState === 'open';
    return isWanted && this.canShowRecommend && this.room.role === 'audience';
  }

  showRecommendedRooms() {
    if (!this.offersRooms || this.#isShowingRooms) return;
    this.#isShowingRooms = true;
    const onClose = () => {
      this.#isShowingRooms = false;
      this.#forgetPress?.();
      this.#forgetPress = undefined;
      dismissKeyToast(this);
    };
    showRecommendedRooms({ room: this.roomInfo, onBack: () => this.back(), onClose });
  }

  override onClose() {
    const { room, props } = this;
    const { roomId } = this.roomInfo;
    if (room.isRegistered) void room.leaveRoom();
    room.stage.clearAllRenderer();
    if (registry.find(RoomController, roomId) === room) registry.delete(RoomController, roomId);
    emiter.emit('refresh-recommend-timer');
    if (props.jumpSource === 'hall') {
      emiter.emit('back_to_dating');
      emiter.emit('live_back_to_dating');
    }
  }
}
