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
import { isVisible } from './rows';
import { LULL } from './time_line';

const PAGE = 30;
/** With fewer rows there may be nothing to scroll, and so no way to ask for older ones. */
const SCREENFUL = 15;
/** Milliseconds after which a page is shown without the rows that still ask the server. */
const PATIENCE = 600;
/** Milliseconds for which the list doesn't follow new messages once the user has scrolled to older ones. */
const AWAY = 5000;
/** Points from the newest message within which the list still follows new ones. */
const NEAR_NEWEST = 60;
/** In milliseconds. */
const BETWEEN_RECEIPTS = 500;

/** The messages of a chat. */
export class ChatMessages extends ChatFeature implements ImMessageDispatcher {
  readonly view = createRef<ListHandle>();
  /** The newest first. */
  rows: readonly ImMessageRow[] = [];
  /** Redraws the list without its rows; `update()` redraws both. */
  readonly growth = new Obs(0);
  isLoading = false;
  noMore = false;

  /** The service's ids of the messages in the list. */
  readonly #known = new Set<string>();
  /** The id of the oldest message read. */
  #oldest = -1;
  /** Rows that are shown before their message is sent. */
  readonly #unsent = new Set<ImMessageRow>();
  /** Messages have come that aren't marked as read yet. */
  #hasUnread = false;
  /** When the user last scrolled to older messages; 0 at the newest ones. */
  #awaySince = 0;
  /** Ends with the newest page. Messages that come meanwhile wait for it. */
  readonly opening = this.#open();

  override onInit() {
    this.listen('app_lifecycle_resumed', this.markSeen);
  }

  override onClose() {
    this.markSeen();
  }

  async #open() {
    const { conversationType, targetId } = this.chat;
    if (conversationType === 3) void this.#fetchEarlier(targetId);
    await this.#load();
    void this.#markRead();
  }

  async #fetchEarlier(gid: string) {
    if (await fetchEarlier(gid)) await this.onMessagesSkipped();
  }

  /** Reads older messages. */
  readonly more = async () => {
    if (this.isLoading || this.noMore) return;
    await this.#load();
    this.chat.tell('onOlder');
  };

  /** Reads a page, and another if it shows little: some messages have no row. */
  async #load() {
    this.isLoading = true;
    this.growth.value++;
    try {
      const countRows = () => this.rows.filter(isVisible).length;
      const enough = countRows() + SCREENFUL;
      await this.#loadPage();
      if (!this.noMore && countRows() < enough) await this.#loadPage();
    } catch (error) {
      Logger.error(`messages of a chat can't be read: ${error}`);
    }
    this.isLoading = false;
    this.growth.value++;
  }

  async #loadPage() {
    const page = await this.#query(this.#oldest);
    const rows = await this.#compose(page);
    this.noMore = page.length < PAGE;
    this.#oldest = page.at(-1)?.messageId ?? this.#oldest;
    markTimes(rows);
    this.#add(rows);
  }

  #query(before: number) {
    return imClient.getHistory(this.chat.conversationType, this.chat.targetId, before, PAGE);
  }

  /** Rows that ask the server for long are added to the list when they are ready. */
  async #compose(page: readonly ImMessage[]): Promise<ImMessageRow[]> {
    const fresh = page.filter(({ messageUId }) => !this.#known.has(messageUId));
    const composing = fresh.map(async (message) => {
      const coming = compositeImMsgFromHistoryMsg(message);
      const ready = await within(
        PATIENCE,
        coming.then((row) => ({ row })),
      );
      if (!ready) void this.#addLate(coming);
      return ready?.row ?? [];
    });
    return (await Promise.all(composing)).flat();
  }

  async #addLate(coming: Promise<ImMessageRow | undefined>) {
    const row = await coming;
    if (!row || this.closed) return;
    this.#add([row]);
    markTimes(this.rows.filter(({ isLocal }) => !isLocal));
    this.update();
  }

  /** Adds each message once, in the order in which they were sent. */
  #add(rows: readonly ImMessageRow[]) {
    const fresh = rows.filter(({ rcMsg }) => !rcMsg || !this.#known.has(rcMsg.messageUId));
    for (const { rcMsg, isLocal } of fresh) {
      if (!rcMsg) continue;
      this.#known.add(rcMsg.messageUId);
      if (!isLocal) Dadavav.instance.hearServerTime(rcMsg.sentTime);
    }
    this.#sort([...this.rows, ...fresh]);
    this.growth.value++;
  }

  #sort(rows: readonly ImMessageRow[]) {
    this.rows = [...rows].sort(
      (a, b) => b.sentTimestamp - a.sentTimestamp || (b.rcMsg?.messageId ?? 0) - (a.rcMsg?.messageId ?? 0),
    );
  }

  /** Shows the time above a new row if the last time is long ago. */
  #markTime(row: ImMessageRow) {
    markTimes([row], this.rows.find(({ showDateTime }) => showDateTime)?.sentTimestamp);
  }

  async onImMsgReceived(message: ImMessageRow) {
    await this.opening;
    if (this.closed || this.#known.has(message.rcMsg?.messageUId ?? '')) return;
    this.#markTime(message);
    this.#add([message]);
    this.#follow();
    this.#noteUnread();
    this.chat.tell('onReceived', message);
  }

  #noteUnread() {
    this.#hasUnread = true;
    this.#markReadSoon();
  }

  /** The history has new messages, as after a lost connection. */
  async onMessagesSkipped() {
    await this.opening;
    const page = await this.#query(-1);
    this.noMore = page.length < PAGE;
    const reachesKnownOnes = this.noMore || page.some(({ messageUId }) => this.#known.has(messageUId));
    if (reachesKnownOnes) {
      for (const row of (await this.#compose(page)).reverse()) {
        this.#markTime(row);
        this.#add([row]);
      }
    } else await this.#restart();
    if (this.closed) return;
    this.#follow();
    this.#noteUnread();
    this.chat.tell('onOlder');
  }

  /** More than a page is new: the list begins with it, and scrolling leads to the older ones. */
  async #restart() {
    this.rows = this.rows.filter(({ isLocal }) => isLocal);
    this.#known.clear();
    this.#oldest = -1;
    await this.#load();
  }

  /** Shows a message before it is sent. The result removes it unless it was sent. */
  putUnsent(row: ImMessageRow): () => void {
    if (row.type !== 'pendingToSendVoice') this.#markTime(row); // the voice itself gets a row of its own
    this.#unsent.add(row);
    this.put(row);
    return () => {
      if (this.#unsent.delete(row)) this.remove(row);
    };
  }

  /** Whether a row of `putUnsent` still waits for its message. */
  isUnsent(row: ImMessageRow) {
    return this.#unsent.has(row);
  }

  remove(row: ImMessageRow) {
    this.rows = this.rows.filter((other) => other !== row);
    this.update();
  }

  /** Shows a row that isn't a message, or isn't sent yet. */
  put(row: ImMessageRow) {
    this.#add([row]);
    this.view.current?.toEnd();
  }

  onImMsgSend(message: ImMessageRow) {
    const { rcMsg } = message;
    if (!rcMsg || this.#known.has(rcMsg.messageUId)) return;
    const unsent = [...this.#unsent].find((row) => isSame(row, message));
    if (unsent) {
      this.#unsent.delete(unsent);
      this.#known.add(rcMsg.messageUId);
      unsent.rcMsg = rcMsg; // its row stays where it is
      this.#sort(this.rows);
      this.update();
    } else {
      this.#markTime(message);
      this.#add([message]);
      this.view.current?.toEnd();
    }
    this.#track(unsent ?? message);
    this.chat.tell('onSent', unsent ?? message);
  }

  /** Takes over the server's time, so that both sides see the same order. */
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

  /** Tells the other how far the user has read. */
  async #markRead() {
    this.#hasUnread = false;
    const { conversationType, targetId } = this.chat;
    const newest = this.rows.find(({ rcMsg }) => rcMsg?.messageDirection === 2);
    await clearConversationMessagesUnread(conversationType, targetId);
    if (conversationType === 1 && newest) await imClient.sendReadReceipt(targetId, newest.sentTimestamp);
  }

  /** Marks new messages as read, unless the app is in the background or another page covers the chat. */
  readonly markSeen = () => {
    if (this.#hasUnread && !this.chat.isCovered && !Dadavav.instance.isAway) void this.#markRead();
  };

  /** Many messages at once get one receipt. */
  readonly #markReadSoon = this.paced(() => {
    this.markSeen();
    return BETWEEN_RECEIPTS;
  });

  /** Scrolls to the newest message, unless the user reads older ones. */
  #follow() {
    if (Date.now() - this.#awaySince > AWAY) this.view.current?.toEnd();
  }

  readonly scrolled = (offset: number) => {
    this.#awaySince = offset > NEAR_NEWEST ? Date.now() : 0;
  };

  #track({ rcMsg, mdToken, isLocal }: ImMessageRow) {
    const { user, fromPage = '', isFullPage, kind } = this.chat.about;
    const isGreeting = kind === 'half' && rcMsg?.objectName === 'QV:LikeMsg';
    const type = isGreeting ? 'text' : TRACKED[rcMsg?.objectName ?? ''];
    if (!type || !user || isLocal) return;
    const screen_type = kind === 'half' ? 2 : isFullPage ? 0 : 1;
    const sent = { type, to_uid: user.id, enter: fromPage, token: mdToken, screen_type };
    trackNewsSendMessage({ ...sent, ...(kind === 'match' ? { source: 'anonymous' } : { from_page: fromPage }) });
  }
}

/** Shows the time above the oldest of these rows, and above each that was sent long after the last time shown. */
function markTimes(rows: readonly ImMessageRow[], last = 0) {
  for (const row of rows.toReversed()) {
    row.showDateTime = isVisible(row) && row.sentTimestamp - last > LULL;
    if (row.showDateTime) last = row.sentTimestamp;
  }
}

/** Whether an unsent row shows this message. Pictures get another address when they are sent. */
const isSame = (unsent: ImMessageRow, message: ImMessageRow) =>
  unsent.type === 'text'
    ? message.type === 'text' && unsent.content === message.content
    : unsent.type === 'image' && message.type === 'image' && unsent.rcMsg?.sentStatus === SentStatus.Sending;

const TRACKED: Record<string, 'text' | 'picture' | 'voice' | undefined> = {
  'RC:TxtMsg': 'text',
  'RC:ImgMsg': 'picture',
  'QV:VoiceMsg': 'voice',
};
