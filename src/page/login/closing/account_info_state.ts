import { activityAction } from '#/api/activity_action';
import { Controller } from '#/base/controller';
import { int } from '#/base/record';
import { untilTold } from '#/control/until_told';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import type { Balance } from '#/model/wallet';
import { yuan } from '#/model/yuan';

/** What is lost with an account. */
export class AccountInfoState extends Controller {
  isAgreed = false;
  #balance?: Balance;
  #apprentices = 0;

  override onInit() {
    void this.#loadBalance();
    if (Dadavav.instance.isMatchmaker()) void this.#countApprentices();
  }

  get diamonds(): string {
    return this.#balance ? `${this.#balance.diamond.num}钻石` : UNKNOWN;
  }
  get money(): string {
    if (!this.#balance) return UNKNOWN;
    const { gold, coin } = this.#balance;
    return `${yuan(gold.num + coin.num)}元`;
  }
  get apprentices(): string | undefined {
    return this.#apprentices > 0 ? `${this.#apprentices}名徒弟` : undefined;
  }

  readonly toggle = () => {
    this.isAgreed = !this.isAgreed;
    this.update();
  };

  async #loadBalance() {
    this.#balance = await untilTold(this, () => payAdapter.getMyBalance());
    this.update();
  }

  async #countApprentices() {
    const answer = await activityAction.doGetApprenticeCount();
    this.#apprentices = answer.readOr(0, ({ total }) => int(0).read(total ?? 0));
    this.update();
  }
}

const UNKNOWN = '查询中…';
