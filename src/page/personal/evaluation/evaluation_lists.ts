import { userAction } from '#/api/user_action';
import type { ClassOf, Json } from '#/base/record';
import { PagedRows } from '#/control/paged_rows';
import { EvaluationDetailItemModel } from '#/model/evaluation';
import { readEach } from '#/utils/read_each';
import { Day } from './evaluation_state';

const PAGE = 20;

/** Good and bad ratings, day by day. */
export class EvaluationDays extends PagedRows<Day> {
  protected override idOf({ date }: Day) {
    return date;
  }

  async load(index = 1) {
    const answer = await userAction.doMatchmakerEvaluatesHistory(index, PAGE);
    return answer.read(({ list }) => pageOf(list, index, Day)) ?? answer;
  }
}

/** Single ratings, either the good or the bad ones. */
export class Evaluations extends PagedRows<EvaluationDetailItemModel> {
  /** `type`: 1 for the good ones, 2 for the bad ones. */
  constructor(readonly type: 1 | 2) {
    super();
  }

  async load(index = 1) {
    const answer = await userAction.doGetEvaluationDetail(index, PAGE, { type: this.type });
    return answer.read(({ list }) => pageOf(list, index, EvaluationDetailItemModel)) ?? answer;
  }
}

function pageOf<T extends { toJson(): Json }>(list: unknown, index: number, row: ClassOf<T>) {
  const { length } = Array.isArray(list) ? list : [];
  return { items: readEach(list, row), next: length === PAGE ? index + 1 : undefined };
}
