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
    /** The user has saved the profile. Tells how complete it is now, in percent. */
    degree_of_completion_changed: number;
  }
}

/** Changes of these keys decide who is recommended to the user. */
const CONDITIONS = ['birth', 'friend_ages', 'friend_locations', 'friend_hometown'];

/** The changes that the user makes to the own profile on a page, all saved by one request. */
export abstract class ProfileDraft extends Controller {
  /** The user's record with the changes. */
  readonly editedUser = copyOfSelf();
  hasChanged = false;
  readonly saving = this.own(new Act(() => this.send()));
  protected conditionChanged = false;
  /** By the server's keys. */
  #changes: Json = {};

  constructor(
    readonly route: Route,
    /** Asked when the user leaves without saving. */
    readonly question: string,
  ) {
    super();
  }

  /** Closes the page if everything could be saved. */
  abstract save(): Promise<void>;
  /** Ends with `submit`. */
  protected abstract send(): Promise<ApiResponse | undefined>;

  get degree(): number {
    return Dadavav.instance.getDegreeOfCompletion(this.editedUser);
  }

  change(fields: Json) {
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
    this.markChanged();
  }

  protected markChanged() {
    this.hasChanged = true;
    this.update();
  }

  protected isChanged(...keys: string[]): boolean {
    return keys.some((key) => key in this.#changes);
  }

  /** Sends the changes and `more`. Undefined if the server refuses them, which a toast has told. */
  protected async submit(more: Json, known?: Partial<UserInfo>): Promise<ApiResponse | undefined> {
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

  /** Closes the page, with the value of a task that the server's answer may name. */
  protected finish(answer: ApiResponse) {
    const taskValue = answer.read(({ user }) => (user as Json | undefined)?.new_task_value);
    this.route.close({ ...(typeof taskValue === 'number' && { taskValue }), clickSure: true });
  }

  readonly leave = async () => {
    if (!this.hasChanged) return void this.route.close({ clickSure: false });
    const words = { title: '提示', content: this.question, confirmText: '保存', cancelText: '不保存' };
    const isToSave = await showConfirmDialog(words);
    if (isToSave) await this.save();
    if (isToSave === false) this.route.close({ clickSure: false });
  };
}
