import { activityAction } from '#/api/activity_action';
import type { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { int, type Json, record, text } from '#/base/record';
import { Act } from '#/control/act';
import { trackHallClaim, trackHallCoin, trackHallDiamond } from '#/control/track/track_rewards';
import { readEach } from '#/utils/read_each';

/** The id of the task whose reward has one form only. */
const HOST_REWARD = 1011;

export type Payment = 'diamond' | 'coin';
/** The server's number of each, and how many make a yuan. */
const payments = { diamond: { type: 1, yuan: 10 }, coin: { type: 2, yuan: 25 } } as const;

export class MatchMakerTask extends record({
  taskId: int(0),
  title: text(''),
  /** In yuan. */
  reward: int(0),
  /** 1: the reward can be claimed. */
  needReward: int(0),
  isReceive: int(0),
  receiveDiamond: int(0),
  receiveCoin: int(0),
  recallUrl: text(''),
  subTitle: text(''),
}) {
  get isHostReward() {
    return this.taskId === HOST_REWARD;
  }
  get isWaiting() {
    return this.needReward === 1 && this.isReceive !== 1;
  }
  amountIn(payment: Payment) {
    return payment === 'diamond' ? this.receiveDiamond : this.receiveCoin;
  }
}

/** The tasks of a matchmaker, and which of them are claimed. */
export class MatchMakerTasks extends Controller {
  readonly total: number;
  /** The random reward. 0 until it is drawn; undefined if there is none. */
  random?: number;
  readonly tasks: readonly MatchMakerTask[];
  /** The task whose payment is being chosen. */
  open?: MatchMakerTask;
  /** Tasks whose next tap claims the reward. */
  readonly #chosen = new Set<MatchMakerTask>();
  readonly #payments = new Map<MatchMakerTask, Payment>();

  readonly claim = this.own(new Act((task: MatchMakerTask) => this.#claim(task), { to: (task) => task }));

  constructor({ totle_reward, random_reward, data }: Json) {
    super();
    this.total = int(0).read(totle_reward ?? 0);
    this.random = random_reward == null ? undefined : int(0).read(random_reward);
    this.tasks = readEach(data, MatchMakerTask);
  }

  paymentOf(task: MatchMakerTask): Payment {
    return this.#payments.get(task) ?? 'diamond';
  }

  isChosen(task: MatchMakerTask): boolean {
    return this.#chosen.has(task);
  }

  /** The host's reward is claimed at once. For others the user chooses the payment first. */
  press(task: MatchMakerTask) {
    if (this.isChosen(task)) return void this.claim.run(task);
    trackHallClaim();
    if (task.isHostReward) return void this.claim.run(task);
    this.#chosen.add(task);
    this.open = task;
    this.update();
  }

  choose(task: MatchMakerTask, payment: Payment) {
    this.#payments.set(task, payment);
    this.update();
  }

  async #claim(task: MatchMakerTask): Promise<ApiResponse> {
    const payment = this.paymentOf(task);
    if (this.open === task) this.open = undefined;
    this.update();
    const answer = await (task.isHostReward
      ? activityAction.doGetHostRewar(task.recallUrl, task.taskId)
      : this.#claimIn(payment, task));
    this.#chosen.delete(task);
    if (answer.errorCode !== 0) toastFailure(answer);
    else this.#take(task, payment);
    this.update();
    return answer;
  }

  #claimIn(payment: Payment, task: MatchMakerTask) {
    const track = payment === 'diamond' ? trackHallDiamond : trackHallCoin;
    track(task.amountIn(payment));
    return activityAction.doGetSelectRewar(task.recallUrl, task.taskId, payments[payment].type);
  }

  #take(task: MatchMakerTask, payment: Payment) {
    task.isReceive = 1;
    if (task.isHostReward) return;
    task.reward = Math.trunc(task.amountIn(payment) / payments[payment].yuan);
    this.random = task.reward;
  }
}
