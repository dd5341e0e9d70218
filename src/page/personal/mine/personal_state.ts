import { activityAction } from '#/api/activity_action';
import { Controller, registry } from '#/base/controller';
import { nav, type Route } from '#/base/navigation';
import { isMap } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { untilAnswered, untilDone } from '#/control/until_told';
import { PromoteSystemManager } from '#/features/share/promote_system_manager';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { PayAppleAdapter } from '#/features/wallet/pay_apple_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { masterTips, showMasterDialog } from './master_dialog';

/** What the user's own tab knows besides his record and his balance. */
export class PersonalPageState extends Controller {
  /** The matchmakers want her back. */
  isRecallTarget = false;
  /** May look after apprentices. */
  isMaster = false;

  constructor(readonly route: Route) {
    super();
  }

  override onInit() {
    const redraw = () => this.update();
    this.listen('current_user_info.fetch', () => this.#load());
    this.listen('current_user_info.update', redraw);
    this.listen('config_global_privacy', redraw);
    this.listen('home_config_told', redraw); // it may hide earnings
    for (const event of ['get_my_balance', 'morva_pay_callback'] as const) this.listen(event, this.askBalance);

    this.#load();
    void userCharge.judgeUserFirstCharge();
    void this.#findRecall();
    void this.#findPromoter();
    void this.#findApprentices();
    void this.#findInvitation();
    registry.find(PayAppleAdapter)?.supplementApplePay(); // purchases that nobody has confirmed yet
  }

  #load() {
    this.askBalance();
    void Dadavav.instance.doUpdateCurrentLoginUserInfo('PersonalPage');
  }

  #cancel = () => {};
  /** Several wishes at a time are one request. */
  readonly askBalance = () => {
    this.#cancel();
    this.#cancel = this.after(0, () => void payAdapter.getMyBalance());
  };

  async #findRecall() {
    const { gender, role } = Dadavav.instance.currentLogonUser ?? {};
    if (gender !== Gender.female || role === 1 || isProfitHidden()) return;
    const answer = await untilAnswered(this, activityAction.doGetHnRecallTask);
    this.isRecallTarget = answer?.errorCode === 0;
    this.update();
  }

  async #findPromoter() {
    await PromoteSystemManager.instance.handleCheckUserPromotion();
    this.update();
  }

  /** Mostly known from the start of the home page: a row that comes late pushes others down. */
  async #findInvitation() {
    const config = DorvZTConfigManager.instance;
    if (config.mineShowInviteFriend !== undefined) return;
    await untilDone(this, () => config.queryMineShowInviteFriendItem());
    this.update();
  }

  /** Whoever has apprentices hears how they are, unless he has gone on to another page by then. */
  async #findApprentices() {
    const requests = [activityAction.doGetMasterApprenticeTool, activityAction.doGetMasterApprenticeIsShow];
    const [tool, right] = await Promise.all(requests.map((ask) => untilAnswered(this, ask)));
    if (!tool || !right) return;
    const isShown = (answer: typeof tool) => answer.readOr(false, (data) => isMap(data) && data.is_show === true);
    this.isMaster = isShown(right);
    this.update();
    if (this.isMaster && isShown(tool) && nav.current === this.route)
      void showMasterDialog(tool.readOr([], masterTips));
  }
}
