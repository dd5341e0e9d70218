import { activityAction } from '#/api/activity_action';
import { Controller, registry } from '#/base/controller';
import { isMap } from '#/base/record';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { untilAnswered } from '#/control/until_told';
import { prompt } from '#/features/room/prompt';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { PayAppleAdapter } from '#/features/wallet/pay_apple_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { masterTips, showMasterDialog } from './master_dialog';

/** What the user's own tab asks the server for, besides the user's record and balance. */
export class PersonalPageState extends Controller {
  /** A former matchmaker who is invited to come back. */
  isRecallTarget = false;
  /** A matchmaker who looks after apprentices. */
  isMaster = false;

  override onInit() {
    const redraw = () => this.update();
    for (const event of ['current_user_info.update', 'config_global_privacy', 'home_config_told'] as const)
      this.listen(event, redraw);
    for (const event of ['get_my_balance', 'morva_pay_callback'] as const)
      this.listen(event, () => void payAdapter.getMyBalance());
    this.listen('current_user_info.fetch', () => this.#load());

    this.#load();
    void userCharge.judgeUserFirstCharge();
    void this.#findRecall();
    void this.#findApprentices();
    registry.find(PayAppleAdapter)?.supplementApplePay(); // purchases that the server hasn't confirmed yet
  }

  #load() {
    void payAdapter.getMyBalance();
    void Dadavav.instance.doUpdateCurrentLoginUserInfo('PersonalPage');
  }

  async #findRecall() {
    const { gender, role } = Dadavav.instance.currentLogonUser ?? {};
    if (gender !== Gender.female || role === 1 || isProfitHidden()) return;
    const answer = await untilAnswered(this, activityAction.doGetHnRecallTask);
    this.isRecallTarget = answer?.errorCode === 0;
    this.update();
  }

  /** Masters are told how their apprentices are doing. */
  async #findApprentices() {
    const requests = [activityAction.doGetMasterApprenticeTool, activityAction.doGetMasterApprenticeIsShow];
    const [tool, right] = await Promise.all(requests.map((ask) => untilAnswered(this, ask)));
    if (!tool || !right) return;
    const isShown = (answer: typeof tool) => answer.readOr(false, (data) => isMap(data) && data.is_show === true);
    this.isMaster = isShown(right);
    this.update();
    if (this.isMaster && isShown(tool)) prompt(() => void showMasterDialog(tool.readOr([], masterTips)), this);
  }
}
