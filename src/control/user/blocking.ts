import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { showToastWidget } from '#/utils/toast/toast_util';
import { blackStateOf } from './black_state';
import { UserBlackListCacheManager } from './user_black_list_cache_manager';

const list = UserBlackListCacheManager.instance;

/** Whether the user wants to hear from somebody, for each page where he can change that. */
export class Blocking extends Controller {
  /** Nothing while nobody has told. */
  isBlack?: boolean;
  #onlyBlackedInRC = false;
  readonly #changing = this.own(new Act((isBlack: boolean) => this.#change(isBlack)));

  constructor(readonly uid: number) {
    super();
  }

  override async onInit() {
    this.listen('user.blocked', (uid) => uid === this.uid && this.#know(true));
    this.listen('user.unblocked', (uid) => uid === this.uid && this.#know(false));
    const state = await untilTold(this, () => blackStateOf(this.uid));
    if (!state || this.isBlack !== undefined) return; // he has changed it meanwhile
    this.#know(state.isBlack, state.onlyBlackedInRC);
  }

  readonly set = (isBlack: boolean) => void this.#changing.run(isBlack);

  /** At once, and back if it is refused. */
  async #change(isBlack: boolean) {
    this.#show(isBlack);
    const isDone = isBlack
      ? await list.addUserToBlackList(this.uid)
      : await list.removeUserFromBlackList(this.uid, { onlyBlackedInRC: this.#onlyBlackedInRC });
    if (!isDone) this.#show(!isBlack);
    if (isBlack) showToastWidget(isDone ? '拉黑成功，你将不会收到该用户的任何消息' : '拉黑失败!');
    else showToastWidget(isDone ? '解除拉黑成功' : '解除拉黑失败!');
  }

  #know(isBlack: boolean, onlyBlackedInRC = false) {
    this.#onlyBlackedInRC = onlyBlackedInRC;
    this.#show(isBlack);
  }

  #show(isBlack: boolean) {
    this.isBlack = isBlack;
    this.update();
  }
}
