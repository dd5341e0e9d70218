import { activityAction } from '#/api/activity_action';
import { Controller } from '#/base/controller';
import { int } from '#/base/record';
import { untilAnswered } from '#/control/until_told';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import type { Balance } from '#/model/wallet';
import { yuan } from '#/model/yuan';

/** Milliseconds until the server is asked once more how much there is. */
const AGAIN = 3000;

/** What is lost with an account. Nothing of it shows before the server has told. */
export class AccountInfoState extends Controller {
  isAgreed = false;
  #balance?: Balance;
  #apprentices = 0;
  #stopWaiting = () => {};

  override onInit() {
    this.load();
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

  readonly load = () => {
    void this.#askForBalance();
    if (Dadavav.instance.isMatchmaker()) void this.#askForApprentices();
  };

  readonly toggle = () => {
    this.isAgreed = !this.isAgreed;
    this.update();
  };

  async #askForBalance() {
    this.#stopWaiting();
    const balance = await payAdapter.getMyBalance();
    if (this.closed) return;
    if (balance) this.#balance = balance;
    else this.#stopWaiting = this.after(AGAIN, () => void this.#askForBalance());
    this.update();
  }

  async #askForApprentices() {
    const answer = await untilAnswered(this, activityAction.doGetApprenticeCount);
    this.#apprentices = answer?.read(({ total }) => int(0).read(total ?? 0)) ?? this.#apprentices;
    this.update();
  }
}

const UNKNOWN = '查询中…';
