/*
 * Holds the state behind the membership sheet: the plans for sale, the chosen plan and pay type,
 * and the user's present membership. On init it loads the plans and the membership side by side,
 * and each redraws the view when it arrives. Buying goes through one module-wide Act, so a
 * purchase under way counts for every offer, and a successful one calls `close`.
 */
import { privateVipAction } from '#/api/private_vip_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Act } from '#/control/act';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { AndroidPayManager } from '#/features/wallet/android_pay_manager';
import { Dadavav, isMe } from '#/model/dadavav';
import type { AndroidPayType } from '#/model/payment';
import type { UserVipModel } from '#/model/user_base';
import { PrivateVipChargeModel } from '#/model/vip';
import { readEach } from '#/utils/read_each';
import { dateText } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { PrivateVipManager } from './private_vip_manager';

/** Runs until the vendor has the order, so that a second tap doesn't make another one. */
export const buyMembership = new Act(
  async (matchmaker: number, plan: number, pay: AndroidPayType, liveId: string, onOrdered: () => void) => {
    // A falsy result leaves the sheet open, so the user can try again.
    if (await AndroidPayManager.privateVipPayment(matchmaker, plan, pay, liveId)) onOrdered();
  },
);

/** What a membership with a matchmaker costs, and whether the user has one. */
export class MembershipOffer extends Controller {
  plans: readonly PrivateVipChargeModel[] = [];
  /** The prices couldn't be loaded. */
  isMissing = false;
  /** This matchmaker sells no memberships. */
  sellsNone = false;
  payType: AndroidPayType = 'weChat';
  /**
   * An id instead of the model, because a reload replaces the model objects.
   */
  #chosen?: number;
  #membership?: UserVipModel;

  /** `close` is called once the vendor has the order. */
  constructor(
    readonly matchmaker: number,
    readonly liveId: string,
    readonly close: () => void,
  ) {
    super();
  }

  override onInit() {
    void this.load();
    void this.#loadMembership();
  }

  /**
   * An arrow property, since the view hands it on unbound as the retry callback.
   */
  readonly load = async () => {
    // Cleared and drawn before the request, so the error view disappears while a retry runs.
    this.isMissing = false;
    this.update();
    const answer = await this.whileOpen(privateVipAction.doGetPrivateVipPayInfo(this.matchmaker, this.liveId));
    // No answer comes through once the controller is closed, and then nothing may be updated.
    if (!answer) return;
    this.isMissing = answer.errorCode !== 0;
    if (this.isMissing) {
      Logger.warning(`prices of private vip failed with error: ${answer.errorMsg}`);
      toastFailure(answer);
    } else this.#takePlans(answer.data);
    this.update();
  };

  #takePlans(data?: Json) {
    // Only data that lacks a list counts: {} sells none, while { list: [] } or no data at all
    // doesn't.
    this.sellsNone = !!data && !data.list;
    if (this.sellsNone) showToastWidget('当前红娘暂无专属会员资格');
    // A Map keeps the first position and the last value of a key: ids 3, 1, 3 become 3, 1 with the
    // later 3. The view needs the ids unique, as they are its keys.
    const byId = new Map(readEach(data?.list, PrivateVipChargeModel).map((plan) => [plan.chargeId, plan]));
    this.plans = [...byId.values()];
  }

  async #loadMembership() {
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    // Undefined without an answer, which the getters below treat as no member.
    this.#membership = await PrivateVipManager.instance.getVipAccountRelationship(this.matchmaker, me, 0);
    this.update();
  }

  get isOwn() {
    return isMe(this.matchmaker);
  }

  get isMember() {
    return this.#membership?.exist ?? false;
  }

  /** Empty if the user is no member. */
  get endsOn(): string {
    // `expire` is in seconds, dateText takes milliseconds.
    return this.isMember ? dateText((this.#membership?.expire ?? 0) * 1000) : '';
  }

  /** The first until the user chooses. */
  get chosen(): PrivateVipChargeModel | undefined {
    // Also falls back to the first if a reload no longer brings the chosen id.
    return this.plans.find(({ chargeId }) => chargeId === this.#chosen) ?? this.plans[0];
  }
  choose({ chargeId }: PrivateVipChargeModel) {
    this.#chosen = chargeId;
    this.update();
  }

  payWith(type: AndroidPayType) {
    this.payType = type;
    this.update();
  }

  readonly buy = () => {
    // Read at the tap, so a change of plan or pay type during the phone step doesn't alter the
    // order.
    const { chosen, close, liveId, matchmaker, payType } = this;
    if (chosen) withPhone('pay', () => buyMembership.run(matchmaker, chosen.chargeId, payType, liveId, close));
  };
}
