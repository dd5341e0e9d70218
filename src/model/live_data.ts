import { always, extend, int, raw, record } from '#/base/record';
import { HostLiveSummaryModel } from './room_session';

class SongIncome extends record({
  /** Of this broadcast and of this week, in diamonds. */
  songRoomIncome: int(0),
  weekRoomIncome: int(0),
}) {}

/** What the host has to do this week to get the income. */
class SongTime extends record({
  /** Hours on the mic. */
  songTimeCon: int(0),
}) {}

/** What the page after a broadcast or a call shows. */
export class LiveData extends extend(HostLiveSummaryModel, {
  /** How many songs were sung, and what they have brought. */
  songTimes: int(0),
  songIncome: always(() => SongIncome),
  songTime: always(() => SongTime),
  /** Other rooms that may please the user. */
  roomList: raw(),
}) {}
