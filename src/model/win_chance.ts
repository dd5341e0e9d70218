import { ifAny, int, nested, record, text } from '#/base/record';

/** What the long connection tells a room. */
export class RoomSocketModel extends record({
  ctrl: int(),
  target: text(),
  /** A map as JSON text. */
  extra: text(),
  sendTimestamp: int(),
}) {}

class Extended extends record({
  /** In percent. */
  multiple: int(),
}) {}

/** An offer to win more, shown for `duration` seconds. */
export class RoomWinChanceModel extends record({
  policyId: int(),
  title: text(),
  duration: int(),
  extended: ifAny(nested(() => Extended)),
}) {}
