import { int, list, nested, record, text } from '#/base/record';

class IconModel extends record({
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

/** How close a woman and a man are, as the configuration lists it. */
export class IntimacyLevelModel extends record({
  level: int(),
  /** At which the level begins. */
  score: int(),
  nextScore: int(),
  icon: text(),
  title: text(),
  desc: text(),
  rewardName: text(),
  rewardIcon: text(),
  rewardValue: text(),
  /** Told when the level is reached, between its prefix and its suffix. */
  message: text(),
  messagePrefix: text(),
  messageSuffix: text(),
  condition: text(),
}) {}
