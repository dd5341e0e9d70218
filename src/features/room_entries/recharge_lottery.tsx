import { maidianApi } from '#/api/maidian';
import { Controller, useModel } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { settings } from '#/config/settings';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { untilTold } from '#/control/until_told';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { rechargeEntrance } from '#/features/wallet/recharge_lottery';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { Dadavav } from '#/model/dadavav';
import { getNewUserLiveRoomPriceRewardTip, saveNewUserLiveRoomPriceRewardTip } from '#/utils/prefs/live_room';

const TIP_COMES = 10_000;
const TIP_STAYS = 5000;

/** The lottery for those who recharge, where the server has it for the user. Once a day it calls attention to itself. */
export class Lottery extends Controller {
  isOpen = false;
  hasTip = false;
  #callOff = () => {};

  override onInit() {
    this.listen('refresh_lottery', (isOpen) => change(this, () => this.#take(isOpen)));
    void this.ask();
  }

  #take(isOpen = this.isOpen) {
    this.isOpen = isOpen;
    if (!isOpen) this.hasTip = false;
    this.update();
  }

  async ask() {
    this.#callOff();
    await learn(this, untilTold(this, rechargeEntrance), (isOpen) => this.#take(isOpen));
    if (!this.isOpen || this.closed) return;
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
