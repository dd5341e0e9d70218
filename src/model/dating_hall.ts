import { everyOf, int, nested, record, text } from '#/base/record';
import { RoomInfo } from './room';

/** A tab of the dating hall; 0 is the one of recommended rooms. */
export class DatingTagModel extends record({ index: int(), title: text() }) {}

/** A kind of rooms for seven, as the server sorts them. */
export class SevenKind extends record({ id: int(0), label: text('') }) {}

/** A banner among the hall's rooms. */
export class DatingBanner extends record({
  picUrl: text(''),
  /** What a tap opens: 0 a web page, 3 and 6 whatever the link leads to. */
  jumpType: int(0),
  jumpUrl: text(''),
  title: text(''),
  /** The kind of the web page's frame. */
  type: int(0),
  /** 1: the page can go back. */
  goBack: int(0),
}) {}

/** The kinds of rooms that can be opened: all but those at 0. */
export class LiveDatingStatusModel extends record({
  angel: int(1),
  live: int(1),
  private: int(1),
  privateVoice: int(1),
  sevenFriend: int(1),
  sevenRoom: int(1),
  voice: int(1),
  play: int(1),
}) {
  get isAllClosed() {
    return Object.values(this.toJson()).every((open) => open === 0);
  }
}

/** A person in a chat room whom the user knows, or may want to know. */
export class PersonInRoom extends record({
  portrait: text(''),
  nick: text(''),
  /** 1 friend, 2 of the same group of singles, 3 followed, 4 recommended. */
  source: int(0),
  gameType: text(''),
  roomInfo: nested(() => RoomInfo),
}) {}

/** Who has spent the most in private rooms this week, or today. */
export class SpenderRanking extends record({
  /** The end of the week or day, in seconds. */
  endTime: int(0),
  list: everyOf(() => Spender),
}) {}

class Spender extends record({ thumb: text('') }) {}
