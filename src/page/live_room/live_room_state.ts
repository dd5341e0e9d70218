import { Controller, registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, type Route } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomAgent } from '#/control/room/room_agent';
import { RoomController } from '#/control/room/room_controller';
import type { RoomInfo } from '#/model/room';
import type { RoomUser } from '#/model/room_user';
import { enterRoom } from './enter_room';
import { RoomPresenter } from './room_presenter';

declare module '#/base/events' {
  interface AppEvents {
    /** A live room was entered: the user may swipe on. */
    join_room_success: undefined;
  }
}

export interface LiveRoomProps {
  roomInfo: RoomInfo;
  /** The user, and the part that he enters with. */
  roomUser: RoomUser;
  /** He comes because the host wants him on the mic. */
  beInvitedByHost?: boolean;
  /** How he came, as the server counts it, and more about the way. */
  jumpSource?: string;
  sourceParam?: string;
  actionToken?: string;
  /** The server has let him in already: the room's controller stands in the registry. */
  skipJoinMorvaRoom?: boolean;
  /** Shows a placeholder until the room is entered, as among rooms to swipe through. */
  showBgCoverFilter?: boolean;
  /** Opens the gifts by themselves after so many milliseconds. */
  showGiftWrap?: boolean;
  giftWrapType?: number;
  openGiftWrapDelayed?: number;
}

/** The page of a live room. It ends with the room, and the room with it, whichever way either ends. */
export class LiveRoomState extends Controller {
  readonly room: RoomController;
  /** Among rooms to swipe through, a page waits until it is the only one. */
  phase: 'waiting' | 'entering' | 'entered' | 'failed' = 'waiting';
  joinFailedMessage = '';
  readonly #isSwiped = DorvZTConfigManager.instance.liveRoomScrollTurn;

  constructor(
    readonly props: LiveRoomProps,
    readonly route: Route,
  ) {
    super();
    const { roomInfo, roomUser, jumpSource, skipJoinMorvaRoom } = props;
    const known = skipJoinMorvaRoom ? registry.find(RoomController, roomInfo.roomId) : undefined;
    this.room = known ?? new RoomController(roomInfo, roomUser.role, { jumpSource });
  }

  get roomInfo(): RoomInfo {
    return this.room.roomInfo;
  }

  override onInit() {
    this.#register();
    if (this.#isSwiped) RoomPresenter.onRoomInitState(this);
    else void this.#enter();
  }

  /** Whoever looks for the room's controller finds this one, not that of a page on its way out. */
  #register() {
    const { roomId } = this.roomInfo;
    const other = registry.find(RoomController, roomId);
    if (other === this.room) return;
    if (other) registry.delete(RoomController, roomId);
    registry.put(this.room, roomId);
  }

  onRoomStateReady() {
    if (this.phase === 'entering' || this.phase === 'entered') return;
    void RoomAgent.leaveAllRoom(); // the one that was swiped away
    void this.#enter();
  }

  async #enter() {
    this.phase = 'entering';
    this.#register();
    await enterRoom(this);
  }

  entered() {
    this.phase = 'entered';
    emiter.emit('join_room_success');
    this.update();
  }

  /** Among rooms to swipe through the page stays: the next one is a finger's move away. */
  failed(why: string) {
    this.phase = 'failed';
    this.joinFailedMessage = why;
    this.update();
    if (!this.#isSwiped) this.close();
  }

  /** Takes away this page, and nothing that lies over it. */
  close() {
    if (!this.route.close()) nav.remove(this.route);
  }

  override onClose() {
    const { roomId } = this.roomInfo;
    if (this.room.isRegistered) void this.room.leaveRoom({ inDispose: true });
    this.room.clearAllRenderer();
    if (registry.find(RoomController, roomId) === this.room) registry.delete(RoomController, roomId);
    if (this.#isSwiped) RoomPresenter.onRoomDispose(this);
  }
}
