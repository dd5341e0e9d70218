import { Controller } from '#/base/controller';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { Act } from '#/control/act';
import { untilTold } from '#/control/until_told';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { showToastWidget } from '#/utils/toast/toast_util';

const NOTICE = '将该用户拉黑，您将不能收到对方的任何消息（可在我-设置-黑名单内进行解除）';

const list = UserBlackListCacheManager.instance;

/** Whether the user wants to hear from somebody. */
export class Blocking extends Controller {
  readonly #change = this.own(new Act((isBlack: boolean) => this.#set(isBlack)));

  constructor(readonly uid: number) {
    super();
  }

  get isBlack() {
    return list.checkUserHasBeenBlackInCache(this.uid);
  }

  override async onInit() {
    await untilTold(this, () => list.queryUserBlack(this.uid));
    this.update();
  }

  async toggle() {
    if (this.isBlack) await this.#change.run(false);
    else if ((await showBottomPop({ tips: NOTICE, items: [{ title: '确认' }] })) === '确认')
      await this.#change.run(true);
  }

  async #set(isBlack: boolean) {
    const isDone = await (isBlack ? list.addUserToBlackList(this.uid) : list.removeUserFromBlackList(this.uid));
    this.update();
    if (isBlack) showToastWidget(isDone ? '拉黑成功，你将不会收到该用户的任何消息' : '拉黑失败!');
    else showToastWidget(isDone ? '解除拉黑成功' : '解除拉黑失败!');
  }
}
