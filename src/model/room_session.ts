import { int, record, seconds, text } from '#/base/record';
import { Dadavav } from './dadavav';

/** What a broadcast came to, for its host. */
export class HostLiveSummaryModel extends record({
  audienceCount: int(),
  /** 25 are one yuan. */
  money: int(),
  /** In seconds. */
  startTime: int(),
  endTime: int(),
}) {
  /** In whole minutes, where the server tells it. */
  get getLiveTime(): number | undefined {
    const { startTime, endTime } = this;
    const isTold = startTime !== undefined && endTime !== undefined;
    return isTold ? Math.trunc((endTime - startTime) / 60) : undefined;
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
