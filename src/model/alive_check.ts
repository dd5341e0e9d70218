import { int, record, text } from '#/base/record';

/** When the host of a live room is asked to confirm being there. Durations are in seconds. */
export class UserAliveCheckConfig extends record({
  /** How long the question waits for an answer. */
  alertResponseDuration: int(120),
  alertTips: text(''),
  /** Until the question, while a man is on the mic and while none is. */
  checkDurationWithMale: int(480),
  checkDurationWithoutMale: int(180),
  /** Sent to the room before it closes. */
  closeRoomTips: text(''),
  /** 1 plays a sound with the question. */
  playAlertSfx: int(0),
}) {}

/** The same for private rooms, from one hour of the day to another. */
export class JoinLiveUserKeepAliveConfig extends record({
  roomType: text(''),
  startHour: int(0),
  startMinute: int(0),
  startSecond: int(0),
  endHour: int(8),
  endMinute: int(0),
  endSecond: int(0),
  /** After a guest who stayed longer than this on the mic, the long check begins, otherwise the short one. */
  guestJoinLiveDuration: int(60),
  checkDurationLong: int(1800),
  checkDurationShort: int(300),
  playAlertSfx: int(0),
  alertResponseDuration: int(120),
  alertTips: text(''),
  closeRoomTips: text(''),
}) {}
