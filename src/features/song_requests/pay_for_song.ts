import { giveInRoom, isDraw } from '#/features/gifts/give_in_room';
import type { RoomController } from '#/features/room/room_controller';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { LiveRoomSongModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

interface Order {
  singer: UserInfo;
  song: LiveRoomSongModel;
}

/** Pays for a song with a gift to its singer. */
export async function payForSong(room: RoomController, { singer, song }: Order, tab: Tab, gift?: GiftModel) {
  if (!gift) return showToastWidget(tab === Tab.bag ? '请检查背包中礼物数量' : '送礼失败!');
  if (!room.checkUserOnLive(singer.id)) return showToastWidget('歌手已下麦，换一位歌手吧');
  const outcome = await giveInRoom(room, [singer], gift, { tab, song });
  const { songRequests: songs } = room;
  // A gift that is drawn may be worth too little for a song.
  if (outcome === 'given' && songs && !isDraw(gift, tab)) {
    songs.showChooseSongTip = true;
    songs.update();
  }
}
