import { giftAction } from '#/api/gift_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { int, record } from '#/base/record';
import { isProfitHidden, UserConfigManager } from '#/control/config/user_config_manager';
import { UserBase } from '#/model/user_base';
import { readEach } from '#/utils/read_each';

class Period extends record({ beginTime: int(0), endTime: int(0) }) {}

/** Who got the most presents this week, in three ranks. */
export class GloryRanks extends Controller {
  period = '';
  levels?: readonly (readonly UserBase[])[];

  override onInit() {
    this.listen('get-glory-list-data', () => this.#load());
    this.listen('home_config_told', () => this.levels || this.#load()); // comes late from a slow server
  }

  async #load() {
    if (!isWanted()) return;
    const answer = await giftAction.doGetGloryRankList();
    if (answer.errorCode > 0) return toastFailure(answer);
    answer.read((data) => {
      const { beginTime, endTime } = Period.fromJson(data);
      this.levels = [data.level_one, data.level_two, data.level_three].map((users) => readEach(users, UserBase));
      this.period = beginTime && endTime ? `活动时间：${dayOf(beginTime)}-${dayOf(endTime)}` : '';
    });
    this.update();
  }
}

/** The server decides who sees the ranks. Where earnings are hidden, nobody does. */
const isWanted = () => !!UserConfigManager.instance.userConfigModel?.showWeekBanner && !isProfitHidden();

function dayOf(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getMonth() + 1}月${date.getDate()}日`;
}
