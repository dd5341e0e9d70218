import { int, record, text } from '#/base/record';

/** A tab of the dating hall; 0 is the one of recommended rooms. */
export class DatingTagModel extends record({ index: int(), title: text() }) {}

/** Among the hall's rooms. */
export class DatingBanner extends record({
  picUrl: text(''),
  /** What a tap opens: 0 a web page, 3 and 6 whatever the link leads to. */
  jumpType: int(0),
  jumpUrl: text(''),
  title: text(''),
  /** Of the page's frame. */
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
