import { every, nested, record, text } from '#/base/record';
import { DeltaData } from './rich_text';

const line = every(
  nested(() => DeltaData),
  [],
);

/** What stands above a private chat about the other user. */
export class ThingsInCommon extends record({
  otherInfo: text(''),
  /** What the two have in common, a line each. */
  commonAttr: every(line, []),
}) {}
