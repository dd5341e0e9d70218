import { Controller } from '#/base/controller';
import { settings } from '#/config/settings';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ConversationType, type ImConversation, type ImMessage } from '#/platform/im/types';
import { keyValues } from '#/platform/storage/key_value';

export interface Contact {
  type: ConversationType;
  id: string;
  name: string;
}

/** Types of conversations. */
const [PRIVATE, GROUP, SYSTEM] = [1, 3, 6] as const;
export const CHAT_ROOM = 4;

export const ROOM: Contact = { type: CHAT_ROOM, id: '880001', name: '西湖晚风聊天室' };
export const PEOPLE: Contact[] = Object.entries({
  100021: '苏念',
  100023: '陈默',
  100056: '夏初见',
  100036: '许知意',
  100025: '顾北',
  100029: '江一舟',
}).map(([id, name]) => ({ type: PRIVATE, id, name }));

const LOGIN = 'lab_im_login';

/** Who this window is, whom it talks to, and the chat that is open. */
export class ImLabState extends Controller {
  me: { id: string; name: string; token: string } | undefined;
  status = ConnectionStatus.SignedOut as number;
  conversations: ImConversation[] = [];
  chat: ChatState | undefined;

  override onInit() {
    const login = keyValues.get(LOGIN);
    const name = new URLSearchParams(globalThis.location?.search).get('as');
    if (login) void this.#enter(JSON.parse(login));
    else if (name) void this.logIn(name);
  }

  override onClose() {
    void imClient.disconnect(false);
  }

  async logIn(name: string) {
    const answer = await fetch(`${settings.server}/sandbox/login`, { method: 'POST', body: JSON.stringify({ name }) });
    const { uid, nick, rc_token: token } = await answer.json();
    const me = { id: String(uid), name: nick, token };
    keyValues.set(LOGIN, JSON.stringify(me));
    await this.#enter(me);
  }

  async logOut() {
    keyValues.remove(LOGIN);
    this.me = undefined;
    await imClient.disconnect(false);
    this.update();
  }

  async #enter(me: NonNullable<ImLabState['me']>) {
    this.me = me;
    imClient.setListener({
      onMessageReceived: (message, left) => {
        this.chat?.take(message);
        if (message.conversationType !== CHAT_ROOM && left === 0) void this.refresh();
      },
      onMessageSent: () => this.chat?.update(),
      onReadReceipt: () => void this.chat?.load(),
      onChatRoomJoined: (_, status) => this.chat?.joined(status === 0),
      onConnectionStatus: (status) => {
        this.status = status;
        this.update();
        if (status === ConnectionStatus.TimedOut) void imClient.connect(me.token);
      },
    });
    await imClient.setCurrentUserInfo({ userId: me.id, name: me.name });
    void imClient.connect(me.token);
    await this.refresh();
  }

  async refresh() {
    this.conversations = await imClient.getConversations([PRIVATE, GROUP, SYSTEM], 50, 0);
    this.update();
  }
}

/** One conversation or chat room while it is open. */
export class ChatState extends Controller {
  /** The newest first. */
  messages: ImMessage[] = [];
  isJoined = false;
  draft = '';

  constructor(
    readonly lab: ImLabState,
    readonly contact: Contact,
  ) {
    super();
  }

  override onInit() {
    this.lab.chat = this;
    if (this.contact.type === CHAT_ROOM) imClient.joinChatRoom(this.contact.id, 50);
    else void this.load();
  }

  override onClose() {
    if (this.lab.chat === this) this.lab.chat = undefined; // the next one may have opened already
    if (this.contact.type === CHAT_ROOM) imClient.quitChatRoom(this.contact.id);
    else void this.lab.refresh();
  }

  joined(isJoined: boolean) {
    this.isJoined = isJoined;
    this.update();
  }

  async load() {
    const { type, id } = this.contact;
    this.messages = await imClient.getHistory(type, id, -1, Math.max(30, this.messages.length));
    this.update();
    await this.#read();
  }

  async more() {
    const oldest = this.messages.at(-1);
    if (!oldest || this.contact.type === CHAT_ROOM) return;
    const page = await imClient.getHistory(this.contact.type, this.contact.id, oldest.messageId, 30);
    this.messages = [...this.messages, ...page];
    this.update();
  }

  take(message: ImMessage) {
    if (message.conversationType !== this.contact.type || message.targetId !== this.contact.id) return;
    this.messages = [message, ...this.messages];
    this.update();
    void this.#read();
  }

  async send() {
    const words = this.draft.trim();
    if (!words) return;
    this.draft = '';
    this.update();
    const message = await imClient.send(this.contact.type, this.contact.id, new TextMessage(words));
    if (message) this.messages = [message, ...this.messages];
    this.update();
  }

  async sendAgain({ messageId, content }: ImMessage) {
    const message = content && (await imClient.send(this.contact.type, this.contact.id, content));
    if (message) this.messages = [message, ...this.messages.filter((other) => other.messageId !== messageId)];
    this.update();
  }

  /** Tells the other one how far this one has read. */
  async #read() {
    const newest = this.messages.find(({ messageDirection }) => messageDirection === 2);
    if (this.contact.type !== PRIVATE || !newest) return;
    const { type, id } = this.contact;
    const conversation = await imClient.getConversation(type, id);
    if (!conversation?.unreadMessageCount) return;
    await imClient.clearUnread(type, id);
    await imClient.sendReadReceipt(id, newest.sentTime);
  }
}
