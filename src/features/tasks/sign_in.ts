import { toastFailure } from '#/api/request';
import { TaskAction, TaskSignRequestAction } from '#/api/task_center_action';
import { Logger } from '#/base/logger';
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
  /** The user has signed in today. */
  signed = false;
  /** Signing in is possible today. */
  allowed = false;
  completed = false;
  finished = false;
  /** The user was reminded to sign in before leaving the app. This comes once. */
  displayQuitAlert = false;
  /** A card for the mic, won by signing in. It is offered again in the room to which the reward's link leads. */
  signTaskModel?: TaskNotificationModel;
  /** A reward whose link the user has followed, until the next room is entered. */
  maidianModel?: TaskNotificationModel;

  /** The date for which the server has answered. */
  #toldOn = '';

  get canSignIn(): boolean {
    return !this.signed && this.allowed && !this.completed && !this.finished;
  }

  /** The same, but asks the server first at the start and on a new day: phones keep the app for weeks. */
  async askCanSignIn(): Promise<boolean> {
    if (this.#toldOn !== dateText()) await this.getSignTask();
    return this.canSignIn;
  }

  async getSignTask() {
    const answer = await TaskSignRequestAction.getSignTask();
    const task = answer.read((data) => SignTask.fromJson(data));
    if (!task) return;
    this.#toldOn = dateText();
    const { signed, allowed, finished = this.finished, completed = this.completed } = task;
    Object.assign(this, { signed, allowed, finished, completed });
    void this.setTaskCeterBadge();
  }

  /** Claims today's reward and follows its link. */
  readonly signIn = new Act(async () => {
    const answer = await TaskSignRequestAction.signAction();
    if (answer.errorCode !== 0) return toastFailure(answer);
    this.hasSignedIn();
    const reward = answer.read((data) => TaskNotificationModel.fromJson(data));
    if (!reward) return;
    this.keepCard(reward);
    this.follow(reward);
  });

  hasSignedIn() {
    Object.assign(this, { signed: true, allowed: false });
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

  /** Counts what waits for the user in the task centre. Matchmakers have another one. */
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
