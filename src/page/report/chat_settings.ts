import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { showPopAlter } from '#/components/dialog/pop_alter';
import { Act } from '#/control/act';
import { handleConversationNotificationBlocked } from '#/control/chat/muted_conversations';
import { keyOf } from '#/control/chat/shown_conversations';
import { type BlackState, blackStateOf } from '#/control/user/black_state';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { imClient } from '#/platform/im/im_client';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whether somebody's messages make themselves heard, and whether they come at all. */
export class ChatSettings extends Controller {
  #muted = false;
  #black: BlackState = { isBlack: false, onlyBlackedInRC: false };
  /** What the user has changed himself: a late answer about how it was doesn't undo it. */
  readonly #changed = new Set<'muted' | 'black'>();
  readonly #muting = this.own(new Act((isMuted: boolean) => this.#setMuted(isMuted)));
  readonly #blacking = this.own(new Act((isBlack: boolean) => this.#setBlack(isBlack)));

  constructor(readonly uid: number) {
    super();
    for (const act of [this.#muting, this.#blacking]) this.atClose(act.subscribe(() => this.update()));
  }

  /** A switch moves at once, and back if it is refused. */
  get isMuted() {
    return this.#muting.isUnderWay() ? !this.#muted : this.#muted;
  }
  get isBlack() {
    return this.#blacking.isUnderWay() ? !this.#black.isBlack : this.#black.isBlack;
  }

  override onInit() {
    void this.#readBlack();
    void this.#readMuted();
  }

  readonly mute = async (isMuted: boolean) => {
    const content = '开启消息免打扰后该用户的消息将不触发推送和弹窗提示';
    const buttonList = [{ title: '取消' }, { title: '确认' }];
    if (isMuted && (await showPopAlter({ content, buttonList })) !== '确认') return;
    void this.#muting.run(isMuted);
  };

  readonly pullBlack = (isBlack: boolean) => void this.#blacking.run(isBlack);

  async #readMuted() {
    const { code, status } = await imClient.getNotificationStatus(1, String(this.uid));
    if (!code && !this.#changed.has('muted')) this.#noteMuted(status === 0);
  }

  async #setMuted(isMuted: boolean) {
    const { code, status } = await imClient.setNotificationStatus(1, String(this.uid), isMuted);
    if (code) return;
    this.#changed.add('muted');
    this.#noteMuted(status === 0);
  }

  /** The lists hear of it also when the page has closed. */
  #noteMuted(isMuted: boolean) {
    handleConversationNotificationBlocked(keyOf(1, String(this.uid)), isMuted);
    this.#muted = isMuted;
    this.update();
  }

  async #readBlack() {
    const state = await blackStateOf(this.uid);
    if (this.#changed.has('black')) return;
    this.#black = state;
    this.update();
  }

  async #setBlack(isBlack: boolean) {
    Logger.info(`拉黑用户id=${this.uid}`);
    const blackList = UserBlackListCacheManager.instance;
    const isDone = isBlack
      ? await blackList.addUserToBlackList(this.uid)
      : await blackList.removeUserFromBlackList(this.uid, this.#black);
    if (isDone) {
      this.#changed.add('black');
      this.#black = { isBlack, onlyBlackedInRC: false };
    }
    if (isBlack) showToastWidget(isDone ? '拉黑成功，你将不会收到该用户的任何消息' : '拉黑失败!');
    else showToastWidget(isDone ? '解除拉黑成功' : '解除拉黑失败!');
  }
}
