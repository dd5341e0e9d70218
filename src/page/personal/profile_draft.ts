import type { ApiResponse } from '#/api/api_common';
import { announce, toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import type { Route } from '#/base/navigation';
import type { Json } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { copyOfSelf, updateSelf } from '#/control/user/update_self';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { birthToAge } from '#/utils/time_util';

declare module '#/base/events' {
  interface AppEvents {
    /** How much of his profile is filled in by now, in percent. */
    degree_of_completion_changed: number;
  }
}

/** What decides who is proposed to the user. */
const CONDITIONS = ['birth', 'friend_ages', 'friend_locations', 'friend_hometown'];

/** What the user changes about himself on a page, until he saves all of it at once. */
export abstract class ProfileDraft extends Controller {
  /** The user as he will be. */
  readonly editedUser = copyOfSelf();
  /** Something is not saved yet. */
  hasChanged = false;
  readonly saving = this.own(new Act(async () => (await this.send()) ?? null));
  protected conditionChanged = false;
  /** By the server's keys. */
  #changes: Json = {};
  /** He has thought better of it while photos were still on their way. */
  #isGivenUp = false;

  constructor(
    readonly route: Route,
    /** Asks whether to save before he leaves. */
    readonly question: string,
  ) {
    super();
  }

  /** Saves it, and closes the page once that is done. */
  abstract save(): Promise<void>;
  protected abstract send(): Promise<ApiResponse | undefined>;

  get degree(): number {
    return Dadavav.instance.getDegreeOfCompletion(this.editedUser);
  }

  /** While it is being saved nothing can be changed: it would seem to be saved, too. */
  get touches() {
    return this.saving.isUnderWay() ? 'none' : 'auto';
  }

  change(fields: Json) {
    if (this.saving.isUnderWay()) return;
    Object.assign(this.#changes, fields);
    const { personality_tag: tag, ...plain } = fields;
    const { editedUser } = this;
    editedUser.takeOver(plain);
    if ('birth' in fields) editedUser.age = birthToAge(editedUser.birth ?? '');
    if (tag !== undefined)
      editedUser.personalityTag = editedUser.personalityTag.map((one) => ({
        ...one,
        checked: one?.name === tag ? 1 : 0,
      }));
    this.conditionChanged ||= CONDITIONS.some((key) => key in fields);
    this.touch();
  }

  protected touch() {
    this.hasChanged = true;
    this.update();
  }

  protected isChanged(...keys: string[]): boolean {
    return keys.some((key) => key in this.#changes);
  }

  /** `more`: what belongs to the changes besides. Nothing where the server doesn't take them, which the user was told. */
  protected async submit(more: Json, known?: Partial<UserInfo>): Promise<ApiResponse | undefined> {
    if (this.#isGivenUp) return;
    const { degree } = this;
    const answer = await updateSelf({ ...this.#changes, ...more, perfection_degree: degree === 100 ? 1 : 0 }, known);
    if (answer.errorCode !== 0) return void toastFailure(answer);
    this.hasChanged = false;
    this.#changes = {};
    announce('refreshTaskData');
    if (this.conditionChanged) announce('set_condition_status_changed');
    announce('update-nearby-list');
    announce('degree_of_completion_changed', degree);
    return answer;
  }

  /** `answer`: that of the server. A task may have got further with it. */
  protected finish(answer: ApiResponse) {
    const taskValue = answer.read(({ user }) => (user as Json | undefined)?.new_task_value);
    this.route.close({ ...(typeof taskValue === 'number' && { taskValue }), clickSure: true });
  }

  readonly leave = async () => {
    if (!this.hasChanged) return void this.route.close({ clickSure: false });
    const words = { title: '提示', content: this.question, confirmText: '保存', cancelText: '不保存' };
    const isWorthIt = await this.whileOpen(showConfirmDialog(words));
    if (isWorthIt) await this.save();
    if (isWorthIt !== false) return;
    this.#isGivenUp = true;
    this.route.close({ clickSure: false });
  };
}
