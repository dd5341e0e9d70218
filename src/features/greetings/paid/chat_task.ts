import { ChatFeature } from '#/features/chat/chat_feature';
import { ChatTips } from '#/features/chat/tips/chat_tips';
import { tipWords } from '#/features/chat/tips/tip_words';
import { Dadavav } from '#/model/dadavav';
import type { ActivityDetailInfo } from '#/model/paid_greeting';
import { SentStatus } from '#/platform/im/types';
import { paidGreetings } from './use_paid_greetings';

/** A matchmaker may be paid for the talk. */
export class ChatTask extends ChatFeature {
  #isTipDue = true;

  get task(): ActivityDetailInfo | undefined {
    return paidGreetings()?.taskWith(this.chat.user?.id ?? 0);
  }

  override async onOpened() {
    const { user, isOfficial } = this.chat;
    if (!user || isOfficial || !Dadavav.instance.isMatchmaker()) return;
    await paidGreetings()?.learn(user.id);
    this.#encourage();
  }

  override onOlder() {
    this.#encourage();
  }

  /** Shows a tip once the matchmaker's first and only message has been read. */
  #encourage() {
    const { user, messages } = this.chat;
    const me = Dadavav.instance.currentLogonUser?.id;
    const isRead = messages.rows.some(({ sender, rcMsg }) => sender.id === me && rcMsg?.sentStatus === SentStatus.Read);
    if (this.closed || !user || !this.#isTipDue || this.task?.sendCount !== 1 || !isRead) return;
    this.#isTipDue = false;
    this.chat.part(ChatTips)?.put(tipWords.greetingRead(user));
  }
}
