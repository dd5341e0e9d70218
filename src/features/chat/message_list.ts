import { createRef } from 'react';
import { Logger } from '#/base/logger';
import { Obs } from '#/base/observable';
import type { ListHandle } from '#/base/views/paged_list';
import { trackNewsSendMessage } from '#/control/track/track_social';
import { Dadavav } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import { type ImMessage, SentStatus } from '#/platform/im/types';
import { within } from '#/utils/within';
import { ChatFeature } from './chat_feature';
import { compositeImMsgFromHistoryMsg } from './compose';
import { fetchEarlier } from './earlier_messages';
import type { ImMessageRow } from './messages';
import { clearConversationMessagesUnread, type ImMessageDispatcher } from './open_chats';
import { isSeen } from './rows';
import { LULL } from './time_line';

const PAGE = 30;
/** Pages without a single row that are passed over at once. */
const MOST_EMPTY = 20;
/** Rows that fill any screen: with fewer there is nothing to scroll, and nobody could ask for what lies behind them. */
const SCREENFUL = 15;
/** Whoever missed more than so many messages begins anew with the last ones. */
const MOST_MISSED = 10 * PAGE;
/** Milliseconds after which the rest of a page is shown without those that still ask the server. */
const PATIENCE = 600;
/** Milliseconds after which a list that was scrolled away follows what comes again. */
const AWAY = 5000;
const BETWEEN_RECEIPTS = 500;

/** What has been said in a chat. */
export class ChatMessages extends ChatFeature implements ImMessageDispatcher {
  readonly view = createRef<ListHandle>();
  /** The newest first. */
  rows: readonly ImMessageRow[] = [];
  /** Redraws the list while each row in it stays as it is; `update()` draws the rows again, too. */
  readonly growth = new Obs(0);
  isLoading = false;
  noMore = false;
  /** Ends once the newest ones are there, or can't be had. What comes meanwhile waits for it. */
  readonly opening: Promise<void>;

  /** Of what is listed, by the service's ids. */
  readonly #known = new Set<string>();
  /** Messages of a page that is shown without them. */
  #late = 0;
  /** Where the next page begins. */
  #oldest = -1;
  /** Rows that stand for a message until it is out. */
  readonly #awaited: ImMessageRow[] = [];
  /** The last ones stand there, and the other doesn't know yet that they are read. */
  #isUnmarked = false;
  /** When he last scrolled to older ones; 0 once he is back. */
  #awaySince = 0;
  #begin = () => {};

  constructor(...chat: ConstructorParameters<typeof ChatFeature>) {
    super(...chat);
    this.opening = new Promise((done) => {
      this.#begin = done;
    });
  }

  override onInit() {
    this.listen('app_lifecycle_resumed', this.markSeen);
    void this.#open();
  }

  override onClose() {
    this.markSeen();
  }

  async #open() {
    const { conversationType, targetId } = this.chat;
    const fetching = conversationType === 3 ? fetchEarlier(targetId) : undefined;
    const isFetched = !fetching || (await within(PATIENCE, fetching)) !== undefined;
    await this.#load();
    this.#begin();
    await this.#markRead();
    if (isFetched || !(await fetching) || this.closed) return;
    this.#oldest = -1; // others stand now between those that are shown
    this.noMore = false;
    await this.#load();
  }

  /** The next older page. */
  readonly more = async () => {
    if (this.isLoading || this.noMore) return;
    await this.#load();
    this.chat.tell('onOlder');
  };

  async #load() {
    this.isLoading = true;
    this.growth.value++;
    try {
      for (let empty = 0; !this.noMore; ) {
        const page = await this.#query(this.#oldest);
        this.noMore = page.length < PAGE;
        this.#oldest = page.at(-1)?.messageId ?? this.#oldest;
        const rows = await this.#compose(page);
        if (this.closed) return;
        markTimes(rows);
        this.#add(rows);
        if (this.#late) break; // they may fill the page by themselves
        const hasNews = rows.some(isSeen);
        if (!hasNews && ++empty % MOST_EMPTY === 0) await pause(); // there may be thousands: the app goes on meanwhile
        if (this.#fillsScreen && (hasNews || empty >= MOST_EMPTY)) break;
      }
    } catch (error) {
      Logger.error(`messages of a chat can't be read: ${error}`);
    }
    this.isLoading = false;
    this.growth.value++;
  }

  get #fillsScreen() {
    return this.rows.filter(isSeen).length >= SCREENFUL;
  }

  #fill() {
    if (!this.#fillsScreen) void this.more();
  }

  #query(before: number) {
    return imClient.getHistory(this.chat.conversationType, this.chat.targetId, before, PAGE);
  }

  /** In their order. Those that ask the server for long come into the list when they are ready. */
  async #compose(page: readonly ImMessage[]): Promise<ImMessageRow[]> {
    const fresh = page.filter((message) => !this.#known.has(message.messageUId));
    const rows = await Promise.all(fresh.map((message) => this.#composeOne(message)));
    return rows.flatMap((row) => row ?? []);
  }

  async #composeOne(message: ImMessage) {
    const coming = compositeImMsgFromHistoryMsg(message);
    const ready = await within(
      PATIENCE,
      coming.then((row) => ({ row })),
    );
    if (!ready) void this.#addLate(coming);
    return ready?.row;
  }

  async #addLate(coming: ReturnType<typeof compositeImMsgFromHistoryMsg>) {
    this.#late++;
    const row = await coming;
    this.#late--;
    if (this.closed) return;
    if (row) {
      this.#add([row]);
      markTimes(this.rows.filter(({ rcMsg }) => rcMsg && rcMsg.messageId > 0)); // not above what the chat says by itself
      this.update();
    }
    if (!this.#late) this.#fill();
  }

  /** By the time at which they were sent, each once. */
  #add(rows: readonly ImMessageRow[]) {
    const fresh = rows.filter(({ rcMsg }) => !rcMsg || !this.#known.has(rcMsg.messageUId));
    for (const { rcMsg } of fresh) {
      if (!rcMsg) continue;
      this.#known.add(rcMsg.messageUId);
      if (rcMsg.messageId > 0) Dadavav.instance.hearServerTime(rcMsg.sentTime);
    }
    this.#sort([...this.rows, ...fresh]);
    this.growth.value++;
  }

  #sort(rows: readonly ImMessageRow[]) {
    this.rows = [...rows].sort(
      (a, b) => b.sentTimestamp - a.sentTimestamp || (b.rcMsg?.messageId ?? 0) - (a.rcMsg?.messageId ?? 0),
    );
  }

  #markIfLate(row: ImMessageRow) {
    markTimes([row], this.rows.find(({ showDateTime }) => showDateTime)?.sentTimestamp);
  }

  async onImMsgReceived(message: ImMessageRow) {
    await this.opening;
    if (this.closed || this.#known.has(message.rcMsg?.messageUId ?? '')) return;
    this.#markIfLate(message);
    this.#add([message]);
    this.#follow();
    this.#readNews();
    this.chat.tell('onReceived', message);
  }

  #readNews() {
    this.#isUnmarked = true;
    this.#markReadSoon();
  }

  /** Some came that nobody was told of: they stand in the history. */
  async onMessagesSkipped() {
    await this.opening;
    const missed: ImMessage[] = [];
    let news: ImMessage[];
    do {
      const page = await this.#query(missed.at(-1)?.messageId ?? -1);
      news = page.filter(({ messageUId }) => !this.#known.has(messageUId));
      missed.push(...news);
    } while (news.length === PAGE && missed.length < MOST_MISSED);
    if (news.length === PAGE) this.#beginAt(missed.at(-1));
    const rows = await this.#compose(missed);
    if (this.closed) return;
    for (const row of rows.toReversed()) {
      this.#markIfLate(row);
      this.#add([row]);
    }
    this.#fill(); // what came may show nothing
    this.#follow();
    this.#readNews();
    this.chat.tell('onOlder');
  }

  /** Older ones are read again when he scrolls up to them. */
  #beginAt(oldest: ImMessage | undefined) {
    if (!oldest) return;
    this.rows = this.rows.filter(({ rcMsg }) => {
      const isKept = !rcMsg || rcMsg.sentTime >= oldest.sentTime;
      if (!isKept) this.#known.delete(rcMsg.messageUId);
      return isKept;
    });
    this.#oldest = oldest.messageId;
    this.noMore = false;
  }

  /** Puts a message up at once, before it is known whether it may go. The result takes it away again, unless it has gone. */
  expect(row: ImMessageRow): () => void {
    if (row.type !== 'pendingToSendVoice') this.#markIfLate(row); // the voice itself gets a row of its own
    this.#awaited.push(row);
    this.put(row);
    return () => {
      const at = this.#awaited.indexOf(row);
      if (at < 0) return;
      this.#awaited.splice(at, 1);
      this.remove(row);
    };
  }

  remove(row: ImMessageRow) {
    this.rows = this.rows.filter((other) => other !== row);
    this.update();
    this.#fill();
  }

  /** Shows a row that is no message, or not yet. */
  put(row: ImMessageRow) {
    this.#add([row]);
    this.view.current?.toEnd();
  }

  onImMsgSend(message: ImMessageRow) {
    const { rcMsg } = message;
    if (!rcMsg || this.#known.has(rcMsg.messageUId)) return;
    const at = this.#awaited.findIndex((row) => isSame(row, message));
    const [awaited] = at < 0 ? [] : this.#awaited.splice(at, 1);
    if (awaited) {
      this.#known.add(rcMsg.messageUId);
      awaited.rcMsg = rcMsg; // its row stays where it is
      this.#sort(this.rows);
      this.update();
    } else {
      this.#markIfLate(message);
      this.#add([message]);
      this.view.current?.toEnd();
    }
    this.#track(awaited ?? message);
    this.chat.tell('onSent', awaited ?? message);
  }

  /** The server's time counts, so that both sides read the same order. */
  async onPrivateMsgSent(messageId: number) {
    const row = this.rows.find(({ rcMsg }) => rcMsg?.messageId === messageId);
    const now = row && (await imClient.getMessage(messageId));
    if (!now || !row?.rcMsg) return;
    const { sentStatus, sentTime } = now;
    Object.assign(row.rcMsg, { sentStatus, sentTime });
    Dadavav.instance.hearServerTime(sentTime);
    this.#sort(this.rows);
    this.update();
  }

  onReadReceipt(messageTime: number) {
    for (const { rcMsg } of this.rows)
      if (rcMsg?.sentStatus === SentStatus.Sent && rcMsg.messageDirection === 1 && rcMsg.sentTime <= messageTime)
        rcMsg.sentStatus = SentStatus.Read;
    this.update();
  }

  /** The other learns how far he has been read. */
  async #markRead() {
    this.#isUnmarked = false;
    const { conversationType, targetId } = this.chat;
    const newest = this.rows.find(({ rcMsg }) => rcMsg?.messageDirection === 2);
    await clearConversationMessagesUnread(conversationType, targetId);
    if (conversationType === 1 && newest) await imClient.sendReadReceipt(targetId, newest.sentTimestamp);
  }

  /** Nobody reads while the app is away, or another page lies over the chat. */
  readonly markSeen = () => {
    const isSeen = !this.chat.isCovered && !Dadavav.instance.isAway;
    if (this.#isUnmarked && isSeen) void this.#markRead();
  };

  /** Of many that come at once, the latest tells for all. */
  readonly #markReadSoon = this.paced(() => {
    this.markSeen();
    return BETWEEN_RECEIPTS;
  });

  /** Whoever reads older messages is left in peace for a while. */
  #follow() {
    if (Date.now() - this.#awaySince > AWAY) this.view.current?.toEnd();
  }

  readonly scrolled = (offset: number) => {
    this.#awaySince = offset > 60 ? Date.now() : 0;
  };

  #track({ rcMsg, mdToken }: ImMessageRow) {
    const { user, fromPage = '', isFullPage, kind } = this.chat.about;
    const isGreeting = kind === 'half' && rcMsg?.objectName === 'QV:LikeMsg';
    const type = isGreeting ? 'text' : TRACKED[rcMsg?.objectName ?? ''];
    if (!type || !user || !rcMsg || rcMsg.messageId < 0) return;
    const screen_type = kind === 'half' ? 2 : isFullPage ? 0 : 1;
    const sent = { type, to_uid: user.id, enter: fromPage, token: mdToken, screen_type };
    trackNewsSendMessage({ ...sent, ...(kind === 'match' ? { source: 'anonymous' } : { from_page: fromPage }) });
  }
}

/** Times stand above the oldest of these, and above whatever comes a while after the last time. */
function markTimes(rows: readonly ImMessageRow[], last = 0) {
  for (const row of rows.toReversed()) {
    row.showDateTime = isSeen(row) && row.sentTimestamp - last > LULL;
    if (row.showDateTime) last = row.sentTimestamp;
  }
}

const pause = () => new Promise((done) => void setTimeout(done));

/** Pictures have another address once they are out. */
const isSame = (awaited: ImMessageRow, message: ImMessageRow) =>
  awaited.type === 'text'
    ? message.type === 'text' && awaited.content === message.content
    : awaited.type === 'image' && message.type === 'image' && awaited.rcMsg?.sentStatus === SentStatus.Sending;

const TRACKED: Record<string, 'text' | 'picture' | 'voice' | undefined> = {
  'RC:TxtMsg': 'text',
  'RC:ImgMsg': 'picture',
  'QV:VoiceMsg': 'voice',
};
