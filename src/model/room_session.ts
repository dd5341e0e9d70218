import { int, record, seconds, text } from '#/base/record';
import { Dadavav } from './dadavav';

/** A broadcast or a call in numbers. */
export class HostLiveSummaryModel extends record({
  audienceCount: int(),
  /** In the server's income unit, see `yuan`. */
  money: int(),
  /** In seconds. */
  startTime: int(),
  endTime: int(),
}) {
  /** In seconds. */
  get duration(): number | undefined {
    const { startTime, endTime } = this;
    return startTime === undefined || endTime === undefined ? undefined : Math.max(0, endTime - startTime);
  }

  /** The duration in whole minutes. */
  get getLiveTime(): number | undefined {
    return this.duration === undefined ? undefined : Math.trunc(this.duration / 60);
  }
}

/** A user who is muted, kicked out or on the black list. Times are in milliseconds. */
export class RoomHarassmentUserInfo extends record({
  id: int(0),
  nick: text(''),
  portrait: text(''),
  duration: seconds,
  endTime: seconds,
}) {
  /** Seconds left; 0 once the measure has ended, or if there was none. */
  get remaining() {
    const now = Dadavav.instance.getServerTimestampInMilliseconds();
    return Math.max(0, Math.trunc((this.endTime - now) / 1000));
  }
}
