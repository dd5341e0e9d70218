import { toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { untilDone } from '#/control/until_told';
import { handleConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { imClient } from '#/platform/im/im_client';

/** Whether somebody's messages make themselves heard. */
export class ChatSettings extends Controller {
  isMuted?: boolean;
  /** The user has moved the switch: a late answer about how it was moves it no more. */
  #isMoved = false;
  readonly #muting = this.own(new Act((isMuted: boolean) => this.#setMuted(isMuted)));

  constructor(readonly uid: number) {
    super();
  }

  override onInit() {
    void untilDone(this, () => this.#readMuted());
  }

  readonly mute = async (isMuted: boolean) => {
    const content = '开启消息免打扰后该用户的消息将不触发推送和弹窗提示';
    if (isMuted && !(await showConfirmDialog({ content, confirmText: '确认' }))) return;
    void this.#muting.run(isMuted);
  };

  /** At once, and back if it is refused. */
  #move(isMuted: boolean) {
    this.#isMoved = true;
    this.isMuted = isMuted;
    this.update();
  }

  async #readMuted() {
    const { code, status } = await imClient.getNotificationStatus(1, String(this.uid));
    if (code || this.#isMoved) return !code;
    this.isMuted = status === 0;
    this.#tellLists(this.isMuted);
    this.update();
    return true;
  }

  async #setMuted(isMuted: boolean) {
    this.#move(isMuted);
    const { code } = await imClient.setNotificationStatus(1, String(this.uid), isMuted);
    if (!code) return this.#tellLists(isMuted);
    this.#move(!isMuted);
    toastNoAnswer();
  }

  /** Also when the page has closed. */
  #tellLists(isMuted: boolean) {
    handleConversationNotificationBlocked(keyOf(1, this.uid), isMuted);
  }
}
