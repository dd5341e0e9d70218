/*
 * Loads one singer's songs page by page for a room, and keeps the gift that arrives with a page
 * beside the rows.
 */
import { liveRoomRequestMusicAction, type SongSheetPage } from '#/api/live_room_request_music_action';
import { PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import type { LiveRoomSongGiftModel, LiveRoomSongModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';

/** What a singer sings, and the gift that a song costs at least. */
export class LiveRoomChooseSongController extends PagedRows<LiveRoomSongModel, number, SongSheetPage> {
  /**
   * Undefined until a page has been taken; a later page replaces it, even with undefined.
   */
  songGift?: LiveRoomSongGiftModel;

  constructor(
    readonly room: RoomController,
    readonly singer: UserInfo,
  ) {
    super();
  }

  protected override load(page?: number) {
    return liveRoomRequestMusicAction.getSongSheetList(this.room.roomInfo.liveId ?? '', this.singer.id, page);
  }
  protected override took({ songGift }: SongSheetPage) {
    this.songGift = songGift;
  }
  protected override idOf(song: LiveRoomSongModel) {
    // A song without an id stands for itself, so two such songs are not taken for the same one.
    return song.songId ?? song;
  }
}
