import { maidianApi } from '#/api/maidian';
import { ChatFeature } from '#/features/chat/chat_feature';
import { localMessage } from '#/features/chat/compose';
import { type ImMessageRow, ImMessageUploadAvatarTips } from '#/features/chat/messages';
import { Dadavav } from '#/model/dadavav';
import { SentStatus } from '#/platform/im/types';
import { CornerChatRoomAgent } from './club_chat_room_agent';

/** How two events of the statistics call a message, by its object name. */
const TRACKED: Record<string, [inGroup: string, inBar?: string] | undefined> = {
  'RC:TxtMsg': ['text', 'word'],
  'RC:ImgMsg': ['picture', 'image'],
  'QV:VoiceMsg': ['voice'],
};

/** What a club's chat does with the user's own messages, and mentions of members. */
export class ClubTalk extends ChatFeature {
  override onInit() {
    const { chat } = this;
    this.listen('notice_user_in_msg', ({ roomId, user }) => {
      if (roomId === chat.targetId) this.#mention(user.nick);
    });
    this.listen('current_user_info.update', () => !Dadavav.instance.currentLogonUser?.lacksPortrait && this.#dropTip());
  }

  #mention(nick: string) {
    const { composer } = this.chat;
    composer.append(`${composer.text && ' '}@${nick} `);
    this.after(50, () => composer.input.current?.focus()); // after the user card has closed
  }

  override onSent(message: ImMessageRow) {
    const { rcMsg } = message;
    if (!rcMsg || message.isLocal) return;
    void CornerChatRoomAgent.sendMessage(rcMsg);
    this.#track(rcMsg.objectName);
    this.#dropTip();
    if (Dadavav.instance.currentLogonUser?.lacksPortrait) this.#askForPortrait(message);
  }

  #track(objectName: string) {
    const [inGroup, inBar] = TRACKED[objectName] ?? [];
    if (inGroup) maidianApi.upload('news_send_group', 'action', { type: inGroup, group_id: this.chat.targetId });
    if (inBar) maidianApi.upload('news_send_bar', 'basic', { type: inBar });
  }

  /** Suggests to upload a portrait, without which few people answer. */
  #askForPortrait({ sender, sentTimestamp }: ImMessageRow) {
    const rcMsg = { ...localMessage(this.chat, '', SentStatus.Sent), sentTime: sentTimestamp + 100 };
    this.chat.messages.put(new ImMessageUploadAvatarTips({ sender, rcMsg }));
  }

  /** Removes the suggestion from the end of the chat, where one more message may stand below it. */
  #dropTip() {
    const { messages } = this.chat;
    const row = messages.rows.slice(0, 2).find(({ type }) => type === 'uploadAvatarTips');
    if (row) messages.remove(row);
  }
}
