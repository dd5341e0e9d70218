import { every, int, record, text } from '#/base/record';

/** A small picture over rooms and pages that leads to an activity. Times are in seconds. */
export class DuvarurModel extends record({
  endTime: int(),
  jumpUrl: text(),
  title: text(),
  picUrl: text(),
  pos: every(int(0)),
  role: int(),
  startTime: int(),
  /** Of the web page that a tap opens. */
  height: int(0),
  inApp: int(1),
  roomTypeList: every(text(''), []),
  /** A tap opens: 0 a web page, 1 the pendant's own pop, 2 the gift bag, others an address within the app. */
  jumpType: int(0),
  /** Shown in place of the picture until the first tap. */
  animationPic: text(''),
  jumpUri: text(''),
}) {
  /** A pendant that lacks one of its times has no limit there. */
  isShownAt(second: number) {
    const { startTime = 0, endTime = Number.POSITIVE_INFINITY } = this;
    return startTime <= second && second <= endTime;
  }
}
