import { int, record, text } from '#/base/record';

/** A song of the KTV mode, with the user who has chosen it and sings it. */
export class SongModel extends record({
  id: int(),
  status: int(0),
  singer: text(''),
  songTitle: text(''),
  /** Of the video; without it the song can't be played. */
  resourceUrl: text(''),
  resourceEtag: text(''),
  songIcon: text(''),
  singUid: int(0),
  singNick: text(''),
  singPortrait: text(''),
  /** 1 once the user has chosen it. */
  chooseStatus: int(0),
  transcode: int(0),
  singGender: int(0),
  /** Songs in the queue when the server told of this one. */
  waitSongCount: int(0),
}) {}
