import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { isMe } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import { UserBlackListCacheManager } from './user_black_list_cache_manager';

const list = UserBlackListCacheManager.instance;

/** Whether the user has blocked a person, on pages where this can be changed. */
export class Blocking extends Controller {
  /** Undefined until it is known. */
  isBlack?: boolean;
  readonly #changing = this.own(new Act((isBlack: boolean) => this.#change(isBlack)));

  constructor(readonly uid: number) {
    super();
  }

  override async onInit() {
    if (isMe(this.uid)) return;
    this.listen('user.blocked', (uid) => uid === this.uid && this.#show(true));
    this.listen('user.unblocked', (uid) => uid === this.uid && this.#show(false));
    const isBlack = await untilTold(this, () => list.isBlocked(this.uid));
    if (isBlack !== undefined && this.isBlack === undefined) this.#show(isBlack); // unless it was changed meanwhile
  }

  readonly set = (isBlack: boolean) => void this.#changing.run(isBlack);

  async #change(isBlack: boolean) {
    const isDone = await (isBlack ? list.addUserToBlackList(this.uid) : list.removeUserFromBlackList(this.uid));
    if (isBlack) showToastWidget(isDone ? '拉黑成功，你将不会收到该用户的任何消息' : '拉黑失败!');
    else showToastWidget(isDone ? '解除拉黑成功' : '解除拉黑失败!');
  }

  #show(isBlack: boolean) {
    this.isBlack = isBlack;
    this.update();
  }
}
