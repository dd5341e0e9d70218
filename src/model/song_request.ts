import { every, given, ifAny, int, list, nested, record, text } from '#/base/record';
import { UserInfo } from './user';
import { UserBase } from './user_base';

/** What a gift pays for beside itself. */
export enum SongPayment {
  wish = 1,
  /** To be sung sooner. */
  jump = 2,
  /** To thank the singer. */
  tip = 4,
}

/** A song that a viewer has requested from a singer on the mic. */
export class LiveRoomMusicianSingModel extends record({
  recordId: text(),
  singUid: int(),
  singNick: text(),
  singPortrait: text(),
  song: text(),
  /** Diamonds paid for it so far. */
  songScore: int(),
  recordUid: int(),
  recordNick: text(),
  recordPortrait: text(),
  opType: given<SongPayment | undefined>(),
}) {
  get tranferUserinfo() {
    return shownAs(this.singUid, this.singNick, this.singPortrait);
  }

  get getRecordBossUserInfo() {
    return shownAs(this.recordUid, this.recordNick, this.recordPortrait);
  }

  /** The same song, as a gift pays for it. */
  paidWith(opType: SongPayment) {
    return new LiveRoomMusicianSingModel({ ...this, opType });
  }
}

const shownAs = (uid = 0, nick = '', portrait = '') => UserInfo.fromUserBase(new UserBase({ uid, nick, portrait }));

/** Something that can be switched on in a room. "song": its singers can be asked for songs. */
export class LiveRoomPluginModel extends record({ pluginId: text(''), pluginIntroduction: text('') }) {}

/** A page of the requested songs. In `begin` they wait in the order in which they will be sung. */
export class LiveRoomMusicianListModel extends record({
  /** Of all pages, with the one that is being sung. */
  total: int(),
  singing: ifAny(every(nested(() => LiveRoomMusicianSingModel))),
  begin: ifAny(every(nested(() => LiveRoomMusicianSingModel))),
  /** 1: further pages follow. */
  json: int(),
}) {}

/** How a waiting song may come first. */
export class ModeArray extends record({ id: int(), name: text() }) {}

/** What it costs to be sung first, in diamonds. */
export class LiveRoomInsertInfoModel extends record({
  /** With which the price begins anew. */
  lowPrice: int(),
  curPrice: int(),
  modeArray: ifAny(list(nested(() => ModeArray))),
  selectMode: int(),
}) {}

/** What a singer on the mic does, by the server's numbers. */
export enum RequestMusicPersonSingState {
  PersonRequestMusicSingNone,
  /** Can be asked for a song. */
  PersonRequestMusicSingSing,
  /** Others pay for the singer's song to come first. */
  PersonRequestMusicSingInsert,
  PersonRequestMusicSingWaiting,
  PersonRequestMusicSingSinging,
}

export class LiveRoomSingerStatusModel extends record({
  uid: int(),
  status: int(),
  /** Diamonds that were paid for the singer's song to come first. */
  schedule: int(),
}) {
  get state(): RequestMusicPersonSingState {
    const { status = 0 } = this;
    return status in RequestMusicPersonSingState ? status : RequestMusicPersonSingState.PersonRequestMusicSingNone;
  }
}

/** How many people have asked for how many songs. */
export class LiveRoomChooseSongStatisticsModel extends record({ people: int(0), song: int(0) }) {}

/** A song that can be asked for. */
export class LiveRoomSongModel extends record({ song: text(), songId: int() }) {}
/** A song in the singer's own list. */
export class LiveRoomMineMusicModel extends record({ song: text(), songId: int() }) {}
export class LiveRoomMineMusicSongGift extends record({ giftId: int() }) {}

/** What the user sings, and for which gift. */
export class LiveRoomMineMusicListModel extends record({
  songList: ifAny(every(nested(() => LiveRoomMineMusicModel))),
  songGift: ifAny(nested(() => LiveRoomMineMusicSongGift)),
}) {}

/** The least that a singer sings for. */
export class LiveRoomSongGiftModel extends record({
  giftId: int(),
  giftName: text(),
  giftIcon: text(),
  giftPrice: int(),
}) {}

/** A page of another singer's songs. */
export class LiveRoomChooseSongSheetModel extends record({
  /** Of all pages. */
  count: int(),
  songList: ifAny(every(nested(() => LiveRoomSongModel))),
  songGift: ifAny(nested(() => LiveRoomSongGiftModel)),
}) {}

/** A user who has paid for a request, and how much. */
export class LiveRoomChooseSongHotRankModel extends record({
  songScore: int(),
  recordUid: int(),
  recordNick: text(),
  recordPortrait: text(),
}) {}

/** What a gift pays for: a wish that stands in the queue, or a new one. The server reads it beside the gift. */
export const paidFor = (song: LiveRoomMusicianSingModel | LiveRoomSongModel) =>
  song instanceof LiveRoomMusicianSingModel
    ? { plugin_type: 1, op_type: song.opType, record_id: song.recordId }
    : { plugin_type: 1, op_type: SongPayment.wish, song_name: song.song, song_id: song.songId };
