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

/** Single ratings, good or bad ones. */
export class Evaluations extends PagedRows<EvaluationDetailItemModel> {
  constructor(readonly type: number) {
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
