import { createRef } from 'react';
import { datingAction } from '#/api/dating_action';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import type { PagesHandle } from '#/base/views/pages';
import { isUserOnLive } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { SelectAgeAndAreaManager } from '#/features/whom_to_meet/select_age_and_area_manager';
import { isMe } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { onOnline } from '#/platform/device/on_online';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { LiveRoomProps } from './live_room_state';
import { RoomPresenter } from './room_presenter';

declare module '#/base/events' {
  interface AppEvents {
    /** The room above, the one below, or both are out of sight. */
    hide_top: undefined;
    hide_bottom: undefined;
    hide_all: undefined;
    network_available: undefined;
  }
}

/** `key`: a room may be in the row twice. */
export interface SwipePage {
  readonly key: number;
  readonly room: RoomInfo;
}

type End = 'top' | 'bottom';

/** The row of rooms through which the user swipes. It begins with the one that was tapped. */
export class ScrollLiveRoomState extends Controller {
  readonly view = createRef<PagesHandle>();
  pages: readonly SwipePage[];

  #keys = 0;
  #current: SwipePage;
  /** The room that was tapped, until another has been on screen. */
  #chosen?: SwipePage;
  #hasEntered = false;
  #isResting = true;
  /** Where the server's list of rooms goes on, and the time that its last answer gave. */
  #start = 0;
  #timestamp: number | undefined = -1;
  /** Rooms to add at the top once the row is at rest. */
  #waiting: readonly SwipePage[] = [];

  constructor(readonly props: LiveRoomProps) {
    super();
    this.#current = this.#pageOf(props.roomInfo);
    this.#chosen = this.#current;
    this.pages = [this.#current];
  }

  override onInit() {
    RoomPresenter.clearState();
    const mic = { onCurrentUserJoinLive: () => this.update(), onCurrentUserOffLive: () => this.update() };
    this.atClose(RoomAgent.ownMic.add(mic));
    this.atClose(onOnline(() => this.#online()));
    this.listen('join_room_success', () => {
      this.#hasEntered = true;
      this.update();
    });
    this.listen('gift_wall_turned', () => this.update());
    void this.#surround();
  }

  /** No swiping in the user's own room, on a mic, or while the gifts are open. */
  get isLocked(): boolean {
    const isOwn = isMe(this.props.roomInfo.creatorId);
    return !this.#hasEntered || isOwn || isUserOnLive() || !!RoomAgent.getLatestJoinRoom()?.gifts.isGiftWallOpened;
  }

  /** What a room's page is told. The chosen one is seen at once, the others have a cover until they are entered. */
  propsOf(page: SwipePage): LiveRoomProps {
    const { props } = this;
    if (page === this.#chosen)
      return { ...props, isSwiped: true, actionToken: props.actionToken || swipeToken(), showBgCoverFilter: false };
    const { roomUser, giftWrapType, openGiftWrapDelayed } = props;
    return {
      isSwiped: true,
      roomInfo: page.room,
      roomUser,
      jumpSource: 'slide_room',
      actionToken: swipeToken(),
      giftWrapType,
      openGiftWrapDelayed,
      showBgCoverFilter: true,
    };
  }

  readonly turning = (at: number) => {
    const place = this.pages.indexOf(this.#current);
    this.#isResting = at === place;
    if (this.#isResting || !isUserOnLive()) return;
    this.view.current?.jumpTo(place);
    this.update();
    showToastWidget('正在上麦，无法跳转');
  };

  readonly turned = (place: number) => {
    if (isUserOnLive()) return; // `turning` leads back
    const [last, page] = [this.#current, this.pages[place]];
    if (!page) return;
    const lastPlace = this.pages.indexOf(last);
    this.#current = page;
    if (page !== this.#chosen) this.#chosen = undefined;
    Logger.info(
      `ScrollLiveRoom-onPageChanged: lastIndex = ${lastPlace}, lastRoomId = ${last.room.roomId}, ` +
        `currentIndex = ${place}, currentRoomId = ${page.room.roomId}`,
    );
    this.#loadAtEnd();
    emiter.emit(place < lastPlace ? 'hide_top' : place > lastPlace ? 'hide_bottom' : 'hide_all');
  };

  readonly rested = () => {
    this.#isResting = true;
    if (!this.#waiting.length) return;
    this.pages = [...this.#waiting, ...this.pages];
    this.#waiting = [];
    this.update();
  };

  #online() {
    emiter.emit('network_available');
    this.#loadAtEnd();
  }

  #loadAtEnd() {
    if (this.pages.length === 1) return void this.#surround();
    const place = this.pages.indexOf(this.#current);
    if (place === 0) void this.#more('top');
    else if (place === this.pages.length - 1) void this.#more('bottom');
  }

  /** Puts others on both sides of the chosen room. */
  async #surround() {
    const others = await this.#load();
    const above = Math.max(0, Math.floor(others.length / 2) - 1);
    this.#add('top', others.slice(0, above));
    this.#add('bottom', others.slice(above));
  }

  async #more(end: End) {
    this.#add(end, await this.#load());
  }

  #add(end: End, pages: readonly SwipePage[]) {
    if (!pages.length) return;
    if (end === 'bottom') this.pages = [...this.pages, ...pages];
    else this.#waiting = [...pages, ...this.#waiting];
    if (this.#isResting) this.rested();
    this.update();
  }

  /** Other live rooms, in any order. */
  async #load(): Promise<readonly SwipePage[]> {
    const { getRequestAgeParam, getRequestAreaParam } = SelectAgeAndAreaManager;
    const occasion = { timestamp: this.#timestamp };
    const answer = await this.whileOpen(
      datingAction.doGetList(this.#start, getRequestAgeParam(), getRequestAreaParam(), occasion),
    );
    if (answer?.errorCode !== 0) return [];
    this.#timestamp = answer.timestamp;
    this.#start += answer.received;
    const { roomId: shown, kind } = this.#current.room;
    const rooms = new Map(answer.roomList.map((room) => [room.roomId, room]));
    const isWanted = (room: RoomInfo) => room.kind === kind && room.roomId !== shown;
    return shuffled([...rooms.values()].filter(isWanted)).map((room) => this.#pageOf(room));
  }

  #pageOf(room: RoomInfo): SwipePage {
    return { key: ++this.#keys, room };
  }
}

const swipeToken = () => ActionTokenUtil.getRoomActionTokenWithTime(ActionTokenUtil.getRoomActionToken('slide_room'));

function shuffled<T>(items: T[]): T[] {
  for (let i = items.length - 1; i > 0; i--) {
    const k = Math.floor(Math.random() * (i + 1));
    [items[i], items[k]] = [items[k] as T, items[i] as T];
  }
  return items;
}
