import { maidianApi } from '#/api/maidian';
import { Controller, useModel } from '#/base/controller';
import { settings } from '#/config/settings';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { rechargeEntrance } from '#/features/wallet/recharge_lottery';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { Dadavav } from '#/model/dadavav';
import { getNewUserLiveRoomPriceRewardTip, saveNewUserLiveRoomPriceRewardTip } from '#/utils/prefs/live_room';

const TIP_COMES = 10_000;
const TIP_STAYS = 5000;

/** The lottery for users who recharge, if the server offers it. Once a day a bubble points at its button. */
export class Lottery extends Controller {
  isOpen = false;
  hasTip = false;
  #callOff = () => {};

  override onInit() {
    this.listen('refresh_lottery', (isOpen) => this.#take(isOpen));
    void this.ask();
  }

  #take(isOpen: boolean) {
    this.isOpen = isOpen;
    if (!isOpen) this.hasTip = false;
    this.update();
  }

  async ask() {
    this.#callOff();
    this.#take(!!(await this.whileOpen(rechargeEntrance())));
    if (!this.isOpen) return;
    maidianApi.upload('lottery_button_show', 'visit');
    if (getNewUserLiveRoomPriceRewardTip()) this.#callOff = this.after(TIP_COMES, () => this.#showTip());
  }

  #showTip() {
    if (!this.isOpen) return;
    saveNewUserLiveRoomPriceRewardTip();
    this.hasTip = true;
    this.update();
  }

  hideTip = () => {
    this.hasTip = false;
    this.update();
  };
}

function RechargeLotteryEntrance({ room }: RoomViewProps) {
  const lottery = useModel(() => new Lottery());
  if (!lottery.isOpen || isProfitHidden() || room.kind.seating !== 'pair') return null;
  const open = async () => {
    maidianApi.upload('lottery_button_click', 'click');
    lottery.hideTip();
    const queryParams = { uid: Dadavav.instance.currentLogonUser?.id, live_id: room.roomInfo.liveId };
    await WebPageDialog.show(`${settings.web.activities}/115`, { height: 600, queryParams });
    void lottery.ask();
  };
  return (
    <BarButton
      name="充值抽奖"
      picture="recharge_lottery"
      bubble={lottery.hasTip ? { text: '充值就能抽奖，试试手气', ms: TIP_STAYS, onGone: lottery.hideTip } : undefined}
      isBubbleToRight
      onPress={open}
    />
  );
}

export const lotteryViews = { bottomBar: RechargeLotteryEntrance, barOrder: -1 } satisfies FeatureViews;
