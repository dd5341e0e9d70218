import { int, list, nested, record, text } from './record';

export class IconModel extends record({
  name: text(),
  icon: text(),
}) {}

/** The level that a user has reached and what it brings. */
export class UserLevelChangedModel extends record({
  level: int(),
  medal: nested(() => IconModel),
  rightList: list(nested(() => IconModel)),
  jumpUrl: text(),
}) {}
