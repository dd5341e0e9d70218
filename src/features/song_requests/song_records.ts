import { liveRoomRequestMusicAction, type SongQueuePage } from '#/api/live_room_request_music_action';
import { PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';

/** The songs that people of a room have asked for: the rows wait in the order in which they will be sung. */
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

  /** Begins, or with none ends. Whoever waits moves up. */
  sing(song?: LiveRoomMusicianSingModel) {
    this.singing = song;
    this.drop(song?.recordId);
  }

  /** For a queue that has changed. Whoever has read on keeps his place: as many pages come again as are known. */
  override async load(from?: number) {
    const { liveId = '' } = this.room.roomInfo;
    const page = await liveRoomRequestMusicAction.getRecordMusicList(liveId, from);
    if (!('items' in page)) return page;
    const known = this.rows.length;
    while (from === undefined && page.next && page.items.length < known) {
      const more = await liveRoomRequestMusicAction.getRecordMusicList(liveId, page.next);
      if (!('items' in more)) return more;
      Object.assign(page, { items: [...page.items, ...more.items], next: more.next });
    }
    return page;
  }

  protected override took({ singing }: SongQueuePage) {
    this.singing = singing;
  }
  protected override idOf({ recordId }: LiveRoomMusicianSingModel) {
    return recordId;
  }
}
