import { fitPictures } from '#/features/room/frame/fit_pictures';
import { announce } from '#/features/room/frame/join_room';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';

export interface ChatRoomProps extends RoomPageProps {
  /** How many notifications the owner's followers can still get today. */
  pushTimes: number;
}

/** Of a song's film, in design units. */
const FILM = { width: 352, height: 198 };

/** The page of a chat room. */
export class ChatRoomState extends RoomPageState<ChatRoomProps> {
  override onInit() {
    const { room, props } = this;
    fitPictures(room, () => FILM);
    if (props.pushTimes > 0) {
      room.pushTimes = props.pushTimes;
      room.hasSeletPushSwitch.value = true;
    }
    super.onInit();
  }

  override async takePart() {
    if (!this.room.isOwner) await announce(this);
  }

  /** Chat rooms recommend no other rooms. */
  override get offersRooms(): boolean {
    return false;
  }

  override back(): boolean {
    const { gifts, closing } = this.room;
    if (this.phase === 'failed') return false;
    if (!gifts.hiddenGiftWallByTree()) closing.handleUserCloseRoom();
    return true;
  }
}
