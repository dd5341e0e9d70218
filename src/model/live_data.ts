import { always, int, raw, record } from '#/base/record';

class SongIncome extends record({
  /** Of this broadcast and of this week, in diamonds. */
  songRoomIncome: int(0),
  weekRoomIncome: int(0),
}) {}

/** What the host has to do this week to get it. */
class SongTime extends record({
  /** Hours on the mic. */
  songTimeCon: int(0),
}) {}

/** How a broadcast was. */
export class LiveData extends record({
  /** In seconds. */
  startTime: int(0),
  endTime: int(0),
  audienceCount: int(0),
  /** In the server's income unit. */
  money: int(0),
  /** How often somebody sang; the rest tells what that has brought. */
  songTimes: int(0),
  songIncome: always(() => SongIncome),
  songTime: always(() => SongTime),
  /** Other rooms that may please the user. */
  roomList: raw(),
}) {
  get duration() {
    return Math.max(0, this.endTime - this.startTime);
  }
}
