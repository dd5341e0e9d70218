import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { untilDone } from '#/control/until_told';
import { blackStateOf } from '#/control/user/black_state';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { handleConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { imClient } from '#/platform/im/im_client';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whether somebody's messages make themselves heard, and whether they come at all. */
export class ChatSettings extends Controller {
  isMuted?: boolean;
  isBlack?: boolean;
  #onlyBlackedInRC = false;
  /** Switches that the user has moved: a late answer about how it was moves them no more. */
  readonly #moved = new Set<'isMuted' | 'isBlack'>();
  readonly #muting = this.own(new Act((isMuted: boolean) => this.#setMuted(isMuted)));
  readonly #blacking = this.own(new Act((isBlack: boolean) => this.#setBlack(isBlack)));

  constructor(readonly uid: number) {
    super();
  }

  override onInit() {
    void this.#readBlack();
    void untilDone(this, () => this.#readMuted());
  }

  readonly mute = async (isMuted: boolean) => {
    const content = '开启消息免打扰后该用户的消息将不触发推送和弹窗提示';
    if (isMuted && !(await showConfirmDialog({ content, confirmText: '确认' }))) return;
    void this.#muting.run(isMuted);
  };

  readonly pullBlack = (isBlack: boolean) => void this.#blacking.run(isBlack);

  /** At once, and back if it is refused. */
  #move(name: 'isMuted' | 'isBlack', value: boolean) {
    this.#moved.add(name);
    this[name] = value;
    this.update();
  }

  async #readMuted() {
    const { code, status } = await imClient.getNotificationStatus(1, String(this.uid));
    if (code || this.#moved.has('isMuted')) return !code;
    this.isMuted = status === 0;
    this.#tellLists(this.isMuted);
    this.update();
    return true;
  }

  async #setMuted(isMuted: boolean) {
    this.#move('isMuted', isMuted);
    const { code } = await imClient.setNotificationStatus(1, String(this.uid), isMuted);
    if (code) this.#move('isMuted', !isMuted);
    else this.#tellLists(isMuted);
  }

  /** Also when the page has closed. */
  #tellLists(isMuted: boolean) {
    handleConversationNotificationBlocked(keyOf(1, this.uid), isMuted);
  }

  async #readBlack() {
    const { isBlack, onlyBlackedInRC } = await blackStateOf(this.uid);
    if (this.#moved.has('isBlack')) return;
    this.isBlack = isBlack;
    this.#onlyBlackedInRC = onlyBlackedInRC;
    this.update();
  }

  async #setBlack(isBlack: boolean) {
    Logger.info(`拉黑用户id=${this.uid}`);
    this.#move('isBlack', isBlack);
    const blackList = UserBlackListCacheManager.instance;
    const isDone = isBlack
      ? await blackList.addUserToBlackList(this.uid)
      : await blackList.removeUserFromBlackList(this.uid, { onlyBlackedInRC: this.#onlyBlackedInRC });
    if (isDone) this.#onlyBlackedInRC = false;
    else this.#move('isBlack', !isBlack);
    if (isBlack) showToastWidget(isDone ? '拉黑成功，你将不会收到该用户的任何消息' : '拉黑失败!');
    else showToastWidget(isDone ? '解除拉黑成功' : '解除拉黑失败!');
  }
}
