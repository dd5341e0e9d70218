import { every, nested, record } from '#/base/record';
import { DeltaData } from './rich_text';
import { words } from './tamed';

const line = every(
  nested(() => DeltaData),
  [],
);

/** What is told of somebody above a chat with him. */
export class ThingsInCommon extends record({
  otherInfo: words(''),
  /** What he shares with the user, a line each. */
  commonAttr: every(line, []),
}) {}
