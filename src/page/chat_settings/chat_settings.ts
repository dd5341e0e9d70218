import { Controller } from '#/base/controller';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { handleConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { imClient } from '#/platform/im/im_client';

const PRIVATE = 1;

/** Whether a chat is muted: its messages bring no push and no banner. */
export class ChatSettings extends Controller {
  isMuted = false;

  constructor(readonly uid: number) {
    super();
  }

  override onInit() {
    void this.#show(imClient.getNotificationStatus(PRIVATE, String(this.uid)));
  }

  readonly mute = async (isMuted: boolean) => {
    const content = '开启消息免打扰后该用户的消息将不触发推送和弹窗提示';
    if (isMuted && !(await showConfirmDialog({ content, confirmText: '确认' }))) return;
    await this.#show(imClient.setNotificationStatus(PRIVATE, String(this.uid), isMuted));
  };

  /** The conversations are told also when the page has closed. */
  async #show(coming: Promise<{ code: number; status: number }>) {
    const { code, status } = await coming;
    if (code) return;
    this.isMuted = status === 0;
    handleConversationNotificationBlocked(keyOf(PRIVATE, this.uid), this.isMuted);
    this.update();
  }
}
