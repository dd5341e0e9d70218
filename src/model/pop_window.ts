import { int, listOf, record, text } from '#/base/record';

/** A picture that is shown once the home page has started. Times are in seconds. */
export class PopWindowModel extends record({
  id: int(0),
  picUrl: text(''),
  jumpUrl: text(''),
  /** How often it is shown at most. */
  count: int(0),
  /** 0 limits all its shows, other values those of a day. */
  displayType: int(0),
  startTime: int(0),
  endTime: int(0),
}) {}

/** How often a window was shown. */
class PopWindowCountModel extends record({
  id: int(0),
  /** The window's `displayType`. */
  type: int(0),
  count: int(0),
  /** The day of the last show. */
  showDate: text(''),
  endTime: int(0),
}) {}

/** Kept from one start to the next. */
export class PopWindowCountListModel extends record({
  popWindowCountList: listOf(() => PopWindowCountModel),
}) {
  /** Counts a show of the window. False once it has had all its shows; the first one is always free. */
  show({ id, count: limit, displayType: type, endTime }: PopWindowModel, today: string, now: number): boolean {
    const known = this.popWindowCountList.find((each) => each?.id === id);
    const shows = known ?? new PopWindowCountModel({ id, type, endTime });
    if (shows.type !== 0 && shows.showDate !== today) shows.count = 0;
    const mayShow = shows.count === 0 || shows.count < limit;
    if (mayShow) Object.assign(shows, { count: shows.count + 1, showDate: today });

    const lasting = this.popWindowCountList.filter((each) => each && (each.endTime === 0 || each.endTime > now));
    this.popWindowCountList = known ? lasting : [...lasting, shows];
    return mayShow;
  }
}
