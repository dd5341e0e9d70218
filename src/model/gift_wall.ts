import type { LiveRoomMusicianSingModel } from './song_request';
import type { UserInfo } from './user';

/** Whom the gift panel sends to at first. Web pages name it by its index, as the panel's tab. */
export enum GiftWallOpenType {
  sendToTargetUser,
  sendToDefaultUser,
  sendToHost,
}

export enum RoomGiftWallGiftType {
  normal,
  bag,
  vip,
  noble,
  scrawl,
}

/** How a room's gift panel opens. */
export interface RoomGiftWallOpenPayload {
  giftWallOpenType: GiftWallOpenType;
  sendGiftType: RoomGiftWallGiftType;
  openWithTargetUser?: UserInfo;
  /** -1 chooses none. */
  selectGiftId: number;
  songModel?: LiveRoomMusicianSingModel;
  hiddenChangeUserBtn?: boolean;
}
