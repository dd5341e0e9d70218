import { every, nested, record, text } from '#/base/record';
import { DeltaData } from './rich_text';

const line = every(
  nested(() => DeltaData),
  [],
);

/** What is told of somebody above a chat with him. */
export class ThingsInCommon extends record({
  otherInfo: text(''),
  /** What he shares with the user, a line each. */
  commonAttr: every(line, []),
}) {}
