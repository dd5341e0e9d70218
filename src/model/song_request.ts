import { given, int, record, text } from '#/base/record';
import { UserInfo } from './user';

/** A viewer's wish for a song from somebody on the mic. */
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
  /** What a gift pays for: 2 to be sung sooner, 4 to thank the singer. */
  opType: given<number | undefined>(),
}) {
  get tranferUserinfo() {
    return shownAs(this.singUid, this.singNick, this.singPortrait);
  }

  get getRecordBossUserInfo() {
    return shownAs(this.recordUid, this.recordNick, this.recordPortrait);
  }
}

const shownAs = (id = 0, nick = '', portrait = '') => new UserInfo({ id, nick, portrait });

/** Something that can be switched on in a room. "song": its singers can be asked for songs. */
export class LiveRoomPluginModel extends record({ pluginId: text(''), pluginIntroduction: text('') }) {}
