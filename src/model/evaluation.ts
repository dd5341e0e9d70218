import { int, list, nested, record, text } from './record';

/** A label that guests give to a matchmaker. */
export class EvaluationTagItemModel extends record({
  id: int(),
  title: text(),
  /** How often it was given. */
  num: int(),
  type: int(),
}) {}

export class MatchmakerEvaluationModel extends record({
  score: text(''),
  icon: text(),
  labelList: list(nested(() => EvaluationTagItemModel)),
  updateTime: text(''),
}) {}
