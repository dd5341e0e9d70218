import { liveRoomRequestMusicAction, type SongQueuePage } from '#/api/live_room_request_music_action';
import { PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';

/** The songs that were asked for in a room. The rows are those that wait, in the order in which they will be sung. */
export class SongRecords extends PagedRows<LiveRoomMusicianSingModel, number, SongQueuePage> {
  protected override readonly waits = true;
  singing?: LiveRoomMusicianSingModel;

  constructor(readonly room: RoomController) {
    super();
  }

  /** All that wait, and the one that is being sung. */
  get count() {
    return this.total + (this.singing ? 1 : 0);
  }

  /** A song begins, and leaves the queue. Without one, the last has ended. */
  sing(song?: LiveRoomMusicianSingModel) {
    this.singing = song;
    this.drop(song?.recordId);
  }

  protected override load(page?: number) {
    return liveRoomRequestMusicAction.getRecordMusicList(this.room.roomInfo.liveId ?? '', page);
  }
  /** Further pages may leave out the song that is being sung. */
  protected override took({ singing }: SongQueuePage, isFirst: boolean) {
    if (isFirst || singing) this.singing = singing;
  }
  protected override idOf({ recordId }: LiveRoomMusicianSingModel) {
    return recordId;
  }
}
