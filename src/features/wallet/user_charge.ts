import { payAction } from '#/api/pay_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { everyOf, onOff, record } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { FirstChargeModel } from '#/model/first_charge';

class FirstChargeState extends record({
  isFirstCharge: onOff,
  firstChargeInfo: everyOf(() => FirstChargeModel),
}) {}

const IN_ROOMS = 0;
const AMONG_PEOPLE = 1;

/** Whether the user has never paid, and the offers for a first payment. */
class UserCharge extends Controller {
  isFirstCharge = false;
  /** The offer comes up by itself once in each room. */
  mayAutoShowOffer = true;
  chargeModels: readonly FirstChargeModel[] = [];
  #request?: Promise<void>;
  /** Not reset at logout: the server counts payments by phone. */
  #firstChargeDone = false;

  get liveRoomChargeModel() {
    return this.chargeModels.find(({ sceneType }) => sceneType === IN_ROOMS);
  }
  get socialChargeModel() {
    return this.chargeModels.find(({ sceneType }) => sceneType === AMONG_PEOPLE);
  }

  /** Asks the server once a login, and again after a failure. */
  async judgeUserFirstCharge(): Promise<void> {
    if (this.#firstChargeDone || !Dadavav.instance.currentLogonUser?.session) return;
    this.#request ??= this.#ask();
    await this.#request;
  }

  /** True for users without an offer for a first payment, and without an answer. */
  async getIsPaid(): Promise<boolean> {
    await this.judgeUserFirstCharge();
    return !this.isFirstCharge;
  }

  async #ask() {
    const answer = await payAction.doGetFirstChargeInfo();
    if (this.#firstChargeDone) return;
    const state = answer.read((data) => FirstChargeState.fromJson(data));
    if (!state) {
      Logger.warning(`/api/payment/firstCharge failed: ${answer.errorMsg}`);
      this.#request = undefined;
    }
    this.isFirstCharge = !!state?.isFirstCharge;
    if (state?.firstChargeInfo.length) this.chargeModels = state.firstChargeInfo;
    this.update();
  }

  /** The server has reported the first payment. */
  firstChargeSucceed() {
    this.#firstChargeDone = true;
    this.isFirstCharge = false;
    this.update();
  }

  reset() {
    this.#request = undefined;
    this.isFirstCharge = false;
    this.mayAutoShowOffer = true;
    this.chargeModels = [];
    this.update();
  }
}

export const userCharge = new UserCharge();
