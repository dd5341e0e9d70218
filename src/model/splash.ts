import { int, record, seconds, text } from '#/base/record';

/** An advertisement between the start and the home page. */
export class SplashModel extends record({
  image: text(''),
  startTime: seconds,
  endTime: seconds,
  number: int(0),
  /** For so many seconds. */
  countdown: int(0),
  /** Opened by a tap; empty for none. */
  jumpUri: text(''),
}) {}
