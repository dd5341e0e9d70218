import { every, int, list, nested, record, text } from '#/base/record';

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

/** What one guest thinks of a matchmaker. */
export class EvaluationDetailItemModel extends record({
  id: int(0),
  /** The matchmaker. */
  uid: int(0),
  evaluationUid: int(0),
  type: int(1),
  opportunity: int(0),
  liveId: text(''),
  linkDuration: int(0),
  /** Without a text the evaluation isn't shown. */
  content: text(''),
  labelIds: text(''),
  /** "2024-05-01T20:15:00" for instance. */
  createTime: text(''),
  labelList: every(text(''), []),
}) {}

/** Whether matchmakers are evaluated at all: only while `shield` is 0. */
export class DuvarurMatchmakerEvaluationModel extends record({ shield: int(1) }) {}
