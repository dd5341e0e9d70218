import { toastFailure } from '#/api/request';
import { TaskAction, TaskSignRequestAction } from '#/api/task_center_action';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { bool, record } from '#/base/record';
import { Act } from '#/control/act';
import { BadgeManager } from '#/control/badge_manager';
import { followLink } from '#/features/links/follow';
import { Dadavav } from '#/model/dadavav';
import { TaskNotificationModel } from '#/model/task';
import { dateText } from '#/utils/time_util';

class SignTask extends record({ signed: bool(false), allowed: bool(false), finished: bool(), completed: bool() }) {}

/** The sign-in of the day, and the rewards of tasks that still matter after they were shown. */
class TaskPopController {
  /** He has signed in today. */
  signed = false;
  /** He can still sign in today. */
  allowed = false;
  completed = false;
  finished = false;
  /** Whoever leaves the app is asked once whether he wants to sign in. */
  displayQuitAlert = false;
  /** A card for the mic, won by signing in. It is offered again in the room to which the reward's link leads. */
  signTaskModel?: TaskNotificationModel;
  /** A reward whose link the user has followed, until he is in a room. */
  maidianModel?: TaskNotificationModel;

  /** The day of which the server has told. */
  #toldOn = '';

  get canSignIn(): boolean {
    return !this.signed && this.allowed && !this.completed && !this.finished;
  }

  /** The same for what may come before the server has told, or on the next day: phones keep the app for weeks. */
  async askCanSignIn(): Promise<boolean> {
    if (this.#toldOn !== dateText()) await this.getSignTask();
    return this.canSignIn;
  }

  /** False where the server doesn't tell. */
  async getSignTask(): Promise<boolean> {
    const answer = await learn(this, TaskSignRequestAction.getSignTask(), (answer) => {
      const task = answer.read((data) => SignTask.fromJson(data));
      if (!task) return;
      this.#toldOn = dateText();
      const { signed, allowed, finished = this.finished, completed = this.completed } = task;
      Object.assign(this, { signed, allowed, finished, completed });
    });
    const isTold = answer.errorCode === 0;
    if (isTold) void this.setTaskCeterBadge();
    return isTold;
  }

  /** Claims what today brings. There is no word of its own about it: the reward's link leads on. */
  readonly signIn = new Act(async () => {
    const isHere = here();
    const answer = await TaskSignRequestAction.signAction();
    const isDone = answer.errorCode === 0;
    if (isDone) this.hasSignedIn();
    else toastFailure(answer);
    if (!isDone) await this.getSignTask(); // an answer that got lost may have been a yes
    const reward = isDone && answer.read((data) => TaskNotificationModel.fromJson(data));
    if (!reward) return;
    this.keepCard(reward);
    if (isHere()) this.follow(reward);
  });

  hasSignedIn() {
    change(this, () => Object.assign(this, { signed: true, allowed: false }));
    void this.setTaskCeterBadge();
  }

  keepCard(reward: TaskNotificationModel) {
    this.signTaskModel = reward.hasLinkCard ? reward : undefined;
  }

  follow(reward: TaskNotificationModel) {
    const { jumpUri, taskType } = reward;
    if (!jumpUri) return;
    if (['growing', 'daily', 'wish'].includes(taskType)) this.maidianModel = reward;
    Logger.info(`joinLiveRoom,url = ${jumpUri}`);
    followLink(jumpUri);
  }

  /** Counts what waits for him in the task centre. Matchmakers have another one. */
  async setTaskCeterBadge() {
    const badges = BadgeManager.instance;
    if (Dadavav.instance.currentLogonUser?.role !== 0) return badges.setBadgeCount('taskFinished', 0);
    const count = TaskAction.taskCenterTasks().then((tasks) => (this.canSignIn ? 1 : tasks?.hasTaskFinished));
    await badges.learnBadgeCount('taskFinished', count);
  }

  reset() {
    this.#toldOn = '';
    Object.assign(this, { signed: false, allowed: false, completed: false, finished: false, displayQuitAlert: false });
    this.signTaskModel = undefined;
    this.maidianModel = undefined;
  }
}

export const taskPops = new TaskPopController();
