import { Logger } from '#/base/logger';
import { type ShowBottomFunctionWrapType, Writing } from '#/components/emoji/writing';
import { needWashWhite } from '#/control/risk_control_manager';
import { ImConversationPrefEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { Dadavav } from '#/model/dadavav';
import { SentStatus } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { getTrimText } from '#/utils/common_util';
import { getDraft } from '#/utils/prefs/chat';
import { userId } from '#/utils/prefs/pref';
import type { ChatController } from './chat_controller';
import type { ChatFeature, Saying } from './chat_feature';
import { localMessage } from './compose';
import { ImMessageText } from './messages';
import { sendGroupChatTextMessage, sendPrivateChatTextMessage } from './send';
import { keyOf } from './shown_conversations';

/** Milliseconds after which a half chat opens the keyboard. */
const ARRIVED = 200;

/** The text that is being written, and the panel below it. */
export class TextComposerController extends Writing implements ChatFeature {
  inputType: 'text' | 'voice' = 'text';

  constructor(readonly chat: ChatController) {
    super(keyOf(chat.conversationType, chat.targetId));
  }

  override onInit() {
    void this.getInitInputStatus();
    if (this.chat.about.kind === 'half') this.after(ARRIVED, () => this.input.current?.focus());
  }

  override setShowBottomFunctionWrap(panel: ShowBottomFunctionWrapType) {
    if (panel === 'emoji') this.inputType = 'text'; // the stored choice between keyboard and microphone stays
    super.setShowBottomFunctionWrap(panel);
    if (this.isBusy) this.chat.messages.view.current?.toEnd();
  }

  /** Asks for a phone number first if the user has none. */
  readonly submit = () => {
    withPhone('chat', () => {
      if (needWashWhite()) return;
      const { text } = this;
      this.setText('');
      if (this.panel === 'hidden') this.input.current?.focus(); // a tap on the button takes the focus away
      void this.say(text);
    });
  };

  /** Sends a text. The chat shows it at once; if it can't be sent, it goes back into the field. */
  async say(text: string, how: Partial<Saying> = {}): Promise<boolean> {
    const { chat } = this;
    const words = getTrimText(text);
    const sender = Dadavav.instance.currentLogonUser;
    if (!words || !sender) return false;
    const row = new ImMessageText({ sender, rcMsg: localMessage(chat, words, SentStatus.Sending) });
    const removeUnsent = chat.messages.putUnsent(row);
    const saying: Saying = { ...how, words };
    const isSent = (await chat.maySay(saying)) && (await this.#send(saying, row));
    removeUnsent();
    if (!isSent) this.setText([words, getDraft(this.draft)].filter(Boolean).join('\n')); // kept if the chat has closed
    return isSent;
  }

  /** True once the message is sent. The chat's opener may send the first one in its own way. */
  async #send({ words, forceCarryPush = false, sceneType, extra }: Saying, row: ImMessageText): Promise<boolean> {
    const { about, messageToken: mdToken } = this.chat;
    const { group, user, first } = about;
    if (first) {
      about.first = undefined;
      await attempt('first words', () => first(words));
      return !this.chat.messages.isUnsent(row) || this.chat.closed; // a closed chat doesn't hear of it
    }
    const sent = await (group
      ? sendGroupChatTextMessage(words, group)
      : sendPrivateChatTextMessage(words, user?.id ?? 0, { extra, forceCarryPush, mdToken, sceneType }));
    return sent?.type === 'text';
  }

  /** Switches between keyboard and microphone. The choice is kept for this conversation. */
  async switchInput(isVoice: boolean) {
    this.setShowBottomFunctionWrap('hidden');
    await setVoiceInputPrefOn(Number(this.chat.targetId), isVoice);
    await this.getInitInputStatus();
    if (isVoice) this.input.current?.blur();
    else this.after(50, () => this.input.current?.focus()); // once the field is drawn
  }

  /** Shows the keyboard or the microphone, whichever was used last in this conversation. */
  async getInitInputStatus() {
    const isVoice = await isVoiceInputPrefOn(Number(this.chat.targetId));
    this.inputType = isVoice ? 'voice' : 'text';
    this.chat.messages.view.current?.toEnd();
    this.update();
  }
}

async function isVoiceInputPrefOn(target: number): Promise<boolean> {
  try {
    const { imConversationPrefDao } = await DbUtil.database;
    const pref = await imConversationPrefDao.findImConversationPrefByUserIdAndTargetId(userId() ?? 0, target);
    return pref?.prefVoiceInput === 1;
  } catch (error) {
    Logger.error(`getInputStatus failed: ${error}`);
    return false;
  }
}

async function setVoiceInputPrefOn(target: number, isOn: boolean) {
  const { imConversationPrefDao } = await DbUtil.database;
  const pref = new ImConversationPrefEntity({ userId: userId(), targetId: target, prefVoiceInput: isOn ? 1 : 0 });
  await imConversationPrefDao.insertImConversationPref(pref);
}
