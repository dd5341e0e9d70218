import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { everyOf, int, num, record, text } from '#/base/record';
import { untilAnswered, untilTold } from '#/control/until_told';
import { isMe } from '#/model/dadavav';
import { EvaluationDetailItemModel, EvaluationTagItemModel } from '#/model/evaluation';
import { readEach } from '#/utils/read_each';

const GOOD = 1;
export const isGood = ({ type }: EvaluationTagItemModel) => type === GOOD;
export const isBad = (tag: EvaluationTagItemModel) => !isGood(tag);

/** The ratings of the current period. Score and rate are below 0 while there are none. */
class Period extends record({
  /** In hundredths. */
  score: num(-1),
  goodRate: num(-1),
  beginTime: text(''),
  endTime: text(''),
  labelList: everyOf(() => EvaluationTagItemModel),
}) {
  get points(): string {
    return this.score < 0 ? '暂无评分' : `${Math.round(this.score / 100)}分`;
  }

  get verdict(): string {
    const rate = Math.round(this.goodRate);
    if (rate < 0) return '暂时还没有人给你评价';
    if (rate < 60) return '好评率较低，努力改善';
    return rate < 80 ? '有待加强，继续努力' : '好评率较高，继续加油';
  }

  /** Month and day of both ends. */
  get dates(): string {
    return [this.beginTime, this.endTime].map((date) => date.slice(5)).join('-');
  }
}

export class Day extends record({
  date: text(''),
  goodNum: int(0),
  badNum: int(0),
  labelList: everyOf(() => EvaluationTagItemModel),
}) {}

/** What guests think of a matchmaker. The fields are undefined until the server has answered. */
export class EvaluationState extends Controller {
  readonly isSelf: boolean;
  period?: Period;
  day?: Day;
  latest?: EvaluationDetailItemModel;

  constructor(
    readonly hostId: number,
    readonly fromPage: string,
  ) {
    super();
    this.isSelf = isMe(hostId);
  }

  override onInit() {
    void this.#loadPeriod();
    if (this.isSelf) {
      void this.#loadLatest();
      void this.#loadDay();
    }
    maidianApi.upload('appraise_page_show', 'visit', { enter: this.fromPage });
  }

  async #loadPeriod() {
    const answer = await untilAnswered(this, () => userAction.doGetMatchMakerScore(this.hostId));
    if (!answer) return;
    if (answer.errorCode !== 0) toastFailure(answer);
    this.period = answer.readOr(new Period(), (data) => Period.fromJson(data));
    this.update();
  }

  async #loadLatest() {
    const ask = async () =>
      (await userAction.doGetEvaluationDetail(0, 1)).read(({ list }) => readEach(list, EvaluationDetailItemModel));
    this.latest = (await untilTold(this, ask))?.at(-1);
    this.update();
  }

  async #loadDay() {
    const ask = async () =>
      (await userAction.doMatchmakerEvaluatesHistory(0, 1)).read(({ list }) => readEach(list, Day));
    const days = await untilTold(this, ask);
    this.day = days && (days[0] ?? new Day());
    this.update();
  }
}
