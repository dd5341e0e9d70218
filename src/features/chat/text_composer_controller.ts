import { friendAction } from '#/api/friend_action';
import { Logger } from '#/base/logger';
import { fields, type ShowBottomFunctionWrapType, Writing } from '#/components/emoji/writing';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { needWashWhite } from '#/control/risk_control_manager';
import { ImConversationPrefEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { Dadavav } from '#/model/dadavav';
import { relationOf } from '#/model/relation';
import { SentStatus } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { getTrimText } from '#/utils/common_util';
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

/** What became of the words said in a chat, open or not. */
interface Said {
  /** Not out yet. It stays in the draft: if the app ends now, its writer finds it in the field again. */
  readonly unsent: string[];
  /** Has come back to the field: the next to come stands below it. */
  returned: string;
}
const said = new Map<string, Said>();

/** The lines that follow those above, where the text begins with them. */
const below = (above: string, text: string) =>
  `${text}\n`.startsWith(`${above}\n`) ? text.slice(above.length + 1) : text;

/** Where the user writes. */
export class TextComposerController extends Writing implements ChatFeature {
  inputType: 'text' | 'voice' = 'text';
  readonly #said: Said;

  constructor(readonly chat: ChatController) {
    super(keyOf(chat.conversationType, chat.targetId));
    const own = `${userId()} ${this.draft}`;
    this.#said = said.get(own) ?? { unsent: [], returned: '' };
    said.set(own, this.#said);
    this.text = below(this.#said.unsent.join('\n'), this.text);
  }

  override onInit() {
    super.onInit();
    void this.getInitInputStatus();
    if (this.chat.about.kind === 'half') this.after(ARRIVED, () => this.input.current?.focus());
  }

  protected override get unfinished() {
    return [...this.#said.unsent, this.text].filter(Boolean).join('\n');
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
      this.keep();
      if (this.panel === 'hidden') this.input.current?.focus(); // a tap on the button may have taken it away
      void this.say(text);
    });
  };

  /** Sends a text in this chat. It stands there at once; if it doesn't go, its writer has it back. */
  async say(text: string, how: Partial<Saying> = {}): Promise<boolean> {
    const { chat } = this;
    const words = getTrimText(text);
    const sender = Dadavav.instance.currentLogonUser;
    if (!words || !sender) return false;
    const rcMsg = localMessage(chat, words, SentStatus.Sending);
    const takeAway = chat.messages.expect(new ImMessageText({ sender, rcMsg }));
    this.#settle(({ unsent }) => unsent.push(words));
    const saying: Saying = { ...how, words };
    const isLoggedIn = () => userId() === sender.id;
    const mayGo = (await chat.maySay(saying)) && isLoggedIn();
    const isOut = mayGo && (await this.#goesOut(saying));
    takeAway();
    const forget = ({ unsent }: Said) => unsent.splice(unsent.indexOf(words), 1);
    if (isLoggedIn())
      this.#settle((said, field) => {
        forget(said);
        if (!isOut && (mayGo || chat.about.kind !== 'match')) field.#giveBack(words);
      });
    else forget(this.#said); // whoever has left finds them in his draft, and the next one doesn't
    return isOut;
  }

  /** Whoever opened the chat may have a way of his own for its first words. */
  async #goesOut(saying: Saying): Promise<boolean> {
    const { about } = this.chat;
    const { first } = about;
    about.first = undefined;
    if (!first) return (await this.#send(saying))?.type === 'text';
    const isOut = await this.#hasSent(first, saying.words);
    if (!isOut) void this.#keepFirst(first);
    return isOut;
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

  /** Whoever hasn't heard of the user yet is greeted by his next words. */
  async #keepFirst(first: (words: string) => unknown) {
    const uid = this.chat.user?.id ?? 0;
    if (!RandomCustomMessage.unsaid.has(uid)) {
      const level = await this.whileOpen(friendAction.doGetRelationWithUser(uid));
      if (level === undefined || relationOf(level).isLiked) return;
    }
    this.chat.about.first = first;
  }

  /** He may have closed the chat, and opened it again to see whether his words are out, or have it open twice. */
  #settle(change: (said: Said, field: TextComposerController) => void) {
    const open = [...fields].findLast(({ draft }) => draft === this.draft) as TextComposerController | undefined;
    const field = open ?? new TextComposerController(this.chat);
    change(this.#said, field);
    if (open) field.keep();
    else field.end();
  }

  #giveBack(words: string) {
    const later = below(this.#said.returned, this.text);
    const before = later === this.text ? '' : this.#said.returned;
    this.#said.returned = [before, words].filter(Boolean).join('\n');
    this.setText([this.#said.returned, later].filter(Boolean).join('\n'));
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
