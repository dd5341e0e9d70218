import { int, num, record, text } from '#/base/record';

/** A small offer that hangs in a room for some seconds. */
export class BurstLampModel extends record({
  title: text(),
  picUrl: text(),
  jumpUrl: text(),
  /** Seconds that are left. */
  countDown: int(),
  jumpType: int(),
  id: int(),
  endTime: int(),
  multiple: num(1),
  /** Of the page behind it. */
  height: int(1),
}) {}
