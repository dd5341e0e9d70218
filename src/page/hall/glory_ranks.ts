import { giftAction } from '#/api/gift_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { int, record } from '#/base/record';
import { UserBase } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

class Period extends record({ beginTime: int(0), endTime: int(0) }) {}

/** The women who got the most presents this week, in three ranks. */
export class GloryRanks extends Controller {
  period = '';
  levels?: readonly (readonly UserBase[])[];
  #load = 0;

  override onInit() {
    this.listen('get-glory-list-data', () => this.#update());
    this.listen('home_config_told', () => this.update()); // it chooses who sees them
  }

  async #update() {
    const load = ++this.#load;
    const answer = await giftAction.doGetGloryRankList();
    if (load !== this.#load || this.closed) return;
    if (answer.errorCode > 0) return toastFailure(answer);
    answer.read((data) => {
      const { beginTime, endTime } = Period.fromJson(data);
      this.levels = [data.level_one, data.level_two, data.level_three].map((users) => readEach(users, UserBase));
      this.period = beginTime && endTime ? `活动时间：${dayOf(beginTime)}-${dayOf(endTime)}` : '';
    });
    this.update();
  }
}

function dayOf(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getMonth() + 1}月${date.getDate()}日`;
}
