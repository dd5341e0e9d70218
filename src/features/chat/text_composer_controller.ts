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
import { registerImMessageDispatcher } from './open_chats';
import { sendGroupChatTextMessage, sendPrivateChatTextMessage } from './send';
import { keyOf } from './shown_conversations';

/** Milliseconds after which a sheet for a few words has its field. */
const ARRIVED = 200;

/** Where the user writes. */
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
    if (panel === 'emoji' && this.inputType === 'voice') {
      this.inputType = 'text';
      void attempt('voice input', () => setVoiceInputPrefOn(Number(this.chat.targetId), false));
    }
    super.setShowBottomFunctionWrap(panel);
    if (panel !== 'hidden') this.chat.messages.view.current?.toEnd();
  }

  /** Whoever has no phone number is led to one, and finds his text again when he is back. */
  readonly submit = () => {
    withPhone('chat', () => {
      if (needWashWhite()) return;
      const { text } = this;
      this.setText('');
      if (this.panel === 'hidden') this.input.current?.focus(); // a tap on the button may have taken it away
      void this.say(text);
    });
  };

  /** Sends a text in this chat. It stands there at once; if it doesn't go out, its writer has it back in the field. */
  async say(text: string, how: Partial<Saying> = {}): Promise<boolean> {
    const { chat } = this;
    const words = getTrimText(text);
    const sender = Dadavav.instance.currentLogonUser;
    if (!words || !sender) return false;
    const rcMsg = localMessage(chat, words, SentStatus.Sending);
    const takeAway = chat.messages.expect(new ImMessageText({ sender, rcMsg }));
    const saying: Saying = { ...how, words };
    const mayGo = await chat.maySay(saying);
    const isOut = mayGo && (await this.#goesOut(saying));
    takeAway();
    if (!isOut && (mayGo || chat.about.kind !== 'match')) this.#giveBack(words);
    return isOut;
  }

  /** The chat may have closed by now: then they wait in its draft. */
  #giveBack(words: string) {
    this.setText([words, getDraft(this.draft)].filter(Boolean).join('\n'));
  }

  /** Whoever opened the chat may have a way of his own for its first words. */
  async #goesOut(saying: Saying): Promise<boolean> {
    const { about } = this.chat;
    const { first } = about;
    about.first = undefined;
    return first ? this.#hasSent(first, saying.words) : (await this.#send(saying))?.type === 'text';
  }

  #send({ words, forceCarryPush = false, sceneType, extra }: Saying) {
    const { group, user } = this.chat.about;
    if (group) return sendGroupChatTextMessage(words, group);
    const mdToken = this.chat.messageToken;
    return sendPrivateChatTextMessage(words, user?.id ?? 0, { extra, forceCarryPush, mdToken, sceneType });
  }

  /** They may be refused there: only what goes out tells. */
  async #hasSent(first: (words: string) => unknown, words: string): Promise<boolean> {
    const { conversationType, targetId } = this.chat;
    let isOut = false;
    const stop = registerImMessageDispatcher(conversationType, targetId, {
      onImMsgReceived() {},
      onImMsgSend(row) {
        isOut ||= row.type === 'text' && row.content === words;
      },
    });
    await attempt('first words', () => first(words));
    stop();
    return isOut;
  }

  /** Between keys and microphone. Both the text and the choice are kept. */
  async switchInput(isVoice: boolean) {
    this.setShowBottomFunctionWrap('hidden');
    await setVoiceInputPrefOn(Number(this.chat.targetId), isVoice);
    await this.getInitInputStatus();
    if (isVoice) this.input.current?.blur();
    else this.after(50, () => this.input.current?.focus()); // it isn't there before
  }

  /** As the user last wrote to them. */
  async getInitInputStatus() {
    const isVoice = await isVoiceInputPrefOn(Number(this.chat.targetId));
    this.inputType = isVoice ? 'voice' : 'text';
    this.update();
  }
}

/** Whether the user last talked to somebody, or to a club, instead of typing. */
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
