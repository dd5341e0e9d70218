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

/** How a broadcast or a call was. */
export class LiveData extends record({
  /** In seconds. */
  startTime: int(),
  endTime: int(),
  audienceCount: int(),
  /** In the server's income unit. */
  money: int(),
  /** How often somebody sang; the rest tells what that has brought. */
  songTimes: int(0),
  songIncome: always(() => SongIncome),
  songTime: always(() => SongTime),
  /** Other rooms that may please the user. */
  roomList: raw(),
}) {
  get duration(): number | undefined {
    const { startTime, endTime } = this;
    return startTime === undefined || endTime === undefined ? undefined : Math.max(0, endTime - startTime);
  }
}
