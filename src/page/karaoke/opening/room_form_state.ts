import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import type { Route } from '#/base/navigation';
import { trackChatRoomCreated, trackCreateChatRoom, trackRoomOpened } from '#/control/track/track_open_room';
import { enterOwnRoom } from '#/features/room/opening/enter_own_room';
import { RoomOpening } from '#/features/room/opening/room_opening';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import { setOpenRoomShareType } from '#/utils/prefs/live_room';
import type { Topic } from './topics';

/** KTV: for singing; CHAT: for talking about a topic. */
export type OpenRoomType = 'KTV' | 'CHAT';

/** What is chosen on the page. */
export interface Choice {
  openRoomType: OpenRoomType;
  topic?: Topic;
  notifyFans: boolean;
  /** "empty" if the user comes from a list without rooms. */
  entrySource?: string;
  /** Stops the camera before the room is entered. */
  afterCreateRoom?: () => Promise<void>;
}

/** Creates a chat room, prepares it and enters it. */
export class ChatRoomFormState extends Controller {
  readonly opening = this.own(
    new RoomOpening({
      create: (recreate) => {
        const isPush = this.choice.notifyFans ? 1 : 0;
        return roomAction.doCreate('', 'ROOMCHAT', false, this.#uid, recreate, { gameType: this.#game, isPush });
      },
      enter: async (answer) => {
        const room = await enterOwnRoom(answer, this.page, (made) => this.#prepare(made));
        if (!room) return;
        setOpenRoomShareType(0);
        trackChatRoomCreated(room.roomInfo, this.choice.entrySource);
        emiter.emit('get_my_chat_room_info');
      },
    }),
  );

  constructor(
    readonly page: Route,
    public choice: Choice,
  ) {
    super();
  }

  get #uid() {
    return Dadavav.instance.currentLogonUser?.id ?? 0;
  }
  get #game() {
    return this.choice.openRoomType === 'KTV' ? 'ktv' : 'chat';
  }

  async create() {
    trackCreateChatRoom(this.choice.notifyFans);
    await this.opening.open();
  }

  /** What fails here is shown, and the room opens all the same. */
  async #prepare({ roomInfo }: RoomController) {
    await this.choice.afterCreateRoom?.();
    const { liveId = '' } = roomInfo;
    const game = this.#game;
    const { topic } = this.choice;
    for (const change of [
      () => roomAction.setChatTopic(topic?.id ?? 0, liveId),
      () => auctionAction.doSwitchGame(liveId, game, this.#uid),
    ]) {
      const answer = await change();
      if (answer.errorCode !== 0) toastFailure(answer);
    }
    roomInfo.gameType = game;
    roomInfo.topic = topic?.topic ?? roomInfo.topic; // the server has told of the room before
    trackRoomOpened(roomInfo);
  }
}
