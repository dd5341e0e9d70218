import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { everyOf, int, num, record, text } from '#/base/record';
import { isMe } from '#/model/dadavav';
import { EvaluationDetailItemModel, EvaluationTagItemModel } from '#/model/evaluation';
import { readEach } from '#/utils/read_each';

const GOOD = 1;
export const isGood = ({ type }: EvaluationTagItemModel) => type === GOOD;
export const isBad = (tag: EvaluationTagItemModel) => !isGood(tag);

/** Of the period in which a matchmaker keeps her rank, or loses it. Below 0 there is none. */
class Period extends record({
  /** In hundredths. */
  score: num(-1),
  goodRate: num(-1),
  beginTime: text(''),
  endTime: text(''),
  labelList: everyOf(() => EvaluationTagItemModel),
}) {}

export class Day extends record({
  date: text(''),
  goodNum: int(0),
  badNum: int(0),
  labelList: everyOf(() => EvaluationTagItemModel),
}) {}

/** How the guests of a matchmaker judge her. */
export class EvaluationState extends Controller {
  readonly isSelf: boolean;
  isLoaded = false;
  period = new Period();
  day = new Day();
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

  /** In percent. */
  get goodRate() {
    return Math.round(this.period.goodRate);
  }

  get score(): string {
    const { score } = this.period;
    return score < 0 ? '暂无评分' : `${Math.round(score / 100)}分`;
  }

  get verdict(): string {
    const { goodRate } = this;
    if (goodRate < 0) return '暂时还没有人给你评价';
    if (goodRate < 60) return '好评率较低，努力改善';
    return goodRate < 80 ? '有待加强，继续努力' : '好评率较高，继续加油';
  }

  /** Month and day of both ends. */
  get dates(): string {
    return [this.period.beginTime, this.period.endTime].map((date) => date.slice(5)).join('-');
  }

  async #loadPeriod() {
    const answer = await this.whileOpen(userAction.doGetMatchMakerScore(this.hostId));
    if (!answer) return;
    const period = answer.read((data) => Period.fromJson(data));
    if (period) this.period = period;
    else toastFailure(answer);
    this.isLoaded = true;
    this.update();
  }

  async #loadLatest() {
    const answer = await userAction.doGetEvaluationDetail(0, 1);
    this.latest = answer.read(({ list }) => readEach(list, EvaluationDetailItemModel).at(-1));
    this.update();
  }

  async #loadDay() {
    const answer = await userAction.doMatchmakerEvaluatesHistory(0, 1);
    this.day = answer.read(({ list }) => readEach(list, Day)[0]) ?? this.day;
    this.update();
  }
}
