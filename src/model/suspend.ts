import { int, record, secret, text } from '#/base/record';

/** Why and for how long an account is suspended, and what lifts it. */
export class SuspendModel extends record({
  uid: int(0),
  /** For paying the penalty without being logged in. */
  session: secret(text('')),
  duration: text(''),
  deductDiamond: int(0),
  reason: text(''),
}) {}

/** Why and until when a user may not do all that others may, and what lifts it. */
export class ProhibitModel extends record({
  lockLongTime: text(''),
  lockStopTime: text(''),
  reason: text(''),
  deductDiamond: int(0),
}) {}
