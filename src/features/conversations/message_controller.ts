import { Controller } from '#/base/controller';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';
import { untilDone } from '#/control/until_told';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { UserBannedCacheManager } from '#/control/user/user_banned_cache_manager';
import { handleGetBlockedConversationList } from '#/features/chat/muted_conversations';
import { type ImConversationChangeListener, registerImConversationChangeListener } from '#/features/chat/open_chats';
import {
  clearConversationVisibleLocalRecord,
  initShownConversationMap,
  isShownConversation,
  keyOf,
} from '#/features/chat/shown_conversations';
import { checkVisible } from '#/features/chat/visibility';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { compareTo, ImConversationItemController } from './conversation_item';
import type { ConversationSource } from './conversation_source';
import { passOldConversations } from './legacy_pass';
import type { ConversationKind, ConversationModel, ImConversationPrivate } from './models';
import { compositeImConversation } from './private_conversation';
import { Relations } from './relations';
import { type SourceType, sources } from './sources';

/** Conversations that are read at once. */
const PAGE = 20;
/** Loading goes on until it has brought this many new rows, which fill the screen. */
const FILL = 10;
/** The most pages that are read again after messages were skipped. */
const MOST_PAGES = 20;
/** Milliseconds to wait for the list of muted conversations, which the message service tells. */
const PATIENCE = 5000;

type Row = ImConversationItemController;
type PrivateRow = ImConversationItemController<ImConversationPrivate>;

/** The badge that counts the unread messages of each kind. */
const badges: readonly [ConversationKind, BadgeType][] = [
  ['private', 'privateMsgUnread'],
  ['corner', 'cornerMsgUnread'],
  ['system', 'systemMsgUnread'],
  ['likedMe', 'likedMeUnread'],
  ['visitor', 'visitorUnread'],
  ['blind', 'blindLikedMe'],
  ['follow', 'followMeUnread'],
  ['callHistory', 'companyCallHistoryUnread'],
];

/** The user's conversations, the latest first, and the rows that `sources.ts` puts among them. */
export class MessageController extends Controller implements ImConversationChangeListener {
  /** All rows by their keys, also those of lists that sources keep. */
  readonly conversationItemMap = new Map<string, Row>();
  conversationItemList: readonly Row[] = [];
  /** True while the conversations that an older version of the app has stored are checked. */
  isProcessingLegacyShownConversation = false;
  /** True once the first page was read, even if it was empty. */
  isKnown = false;
  isLoading = false;
  noMore = false;

  readonly #sources = sources.map((Source) => new Source(this));
  readonly #types: ConversationType[] = [1, ...this.#sources.flatMap(({ types }) => types)];
  /** The next page begins before this time; 0 for the latest conversations. */
  #before = 0;
  /** Private rows that were added since the last `sort`. */
  readonly #added: PrivateRow[] = [];

  override onInit() {
    for (const source of this.#sources) this.own(source);
    this.atClose(registerImConversationChangeListener(this));
    void this.#begin();
  }

  source<S extends ConversationSource>(type: SourceType<S>): S | undefined {
    return this.#sources.find((source): source is S => source instanceof type);
  }

  async #begin() {
    await Promise.all([
      attempt('shown conversations', initShownConversationMap),
      attempt('muted conversations', handleGetBlockedConversationList, PATIENCE),
    ]);
    await attempt('old conversations', () => passOldConversations(this));
    if (this.closed) return;
    UserBannedCacheManager.instance.clear();
    this.#askSources('onLoad');
    await this.#load();
  }

  #askSources(how: 'onLoad' | 'onMessagesSkipped') {
    this.#eachSource((source) => untilDone(source, async () => (await source[how]?.()) !== false));
  }

  #eachSource(tell: (source: ConversationSource) => unknown) {
    for (const source of this.#sources) void attempt('conversation source', () => tell(source));
  }

  /** Loads older conversations. */
  readonly handleOnLoad = async () => {
    if (this.isKnown && !this.isLoading && !this.noMore) await this.#load();
  };

  async #load() {
    this.isLoading = true;
    this.update();
    await attempt('loading conversations', () => this.#addRows());
    this.isLoading = false;
    this.update();
  }

  async #addRows() {
    const { size } = this.conversationItemMap;
    do {
      const page = await imClient.getConversations(this.#types, PAGE, this.#before);
      this.noMore = page.length < PAGE;
      this.#before = page.at(-1)?.sentTime ?? 0;
      await this.#takePage(page);
    } while (!this.closed && !this.noMore && this.conversationItemMap.size < size + FILL);
  }

  /** Conversations that were shown before get their rows at once, others when the server has told about their users. */
  async #takePage(page: readonly ImConversation[]) {
    await this.#takeAll(page.filter(wasShown));
    this.isKnown = true;
    this.sort();

    const others = page.filter((one) => !wasShown(one));
    const uids = page.flatMap((one) => (one.conversationType === 1 && Number(one.targetId)) || []);
    const taking = this.#lookAt(uids).then(async () => {
      await this.#takeAll(others);
      this.sort();
      void this.#removeBanned(uids);
    });
    if (others.length) await taking;
  }

  #takeAll(page: readonly ImConversation[]) {
    return Promise.all(page.map((one) => attempt('conversation', () => this.#take(one))));
  }

  /** Asks the server for what decides whether conversations with these users are shown. */
  async #lookAt(uids: readonly number[]) {
    if (!uids.length) return;
    await Promise.all([
      attempt('relations', () => this.source(Relations)?.learn(uids)),
      attempt('hidden users', () => ImHideCacheManager.instance.getUsersHideStatus(uids)),
      attempt('banned users', () => UserBannedCacheManager.instance.batchFetchUserBannedStatus(uids)),
    ]);
  }

  async #removeBanned(uids: readonly number[]) {
    for (const uid of uids) {
      if (!this.rowOf(uid) || !(await UserBannedCacheManager.instance.isUserBanned(uid))) continue;
      this.handleRemoveConversationFromList(keyOf(1, uid));
      void attempt('banned user', () => clearConversationVisibleLocalRecord(1, String(uid)));
    }
  }

  /** The row of the private conversation with a user. */
  rowOf(uid: number): PrivateRow | undefined {
    const row = this.conversationItemMap.get(keyOf(1, uid));
    return row?.item.kind === 'private' ? (row as PrivateRow) : undefined;
  }

  /** Puts a conversation into the list if it belongs there. */
  async #take(conversation: ImConversation) {
    const { conversationType: type } = conversation;
    const source = this.#sources.find(({ types }) => types.includes(type));
    const item = type === 1 ? await compositeImConversation(conversation) : await source?.modelOf?.(conversation);
    if (item && (wasShown(conversation) || (await checkVisible(conversation)))) this.#put(item);
  }

  /** Shows each item in its row, or in a new one. */
  put(...items: readonly ConversationModel[]) {
    if (!items.length) return;
    for (const item of items) this.#put(item);
    this.sort();
  }

  #put(item: ConversationModel) {
    const row = this.conversationItemMap.get(item.key);
    if (!row) {
      const added = new ImConversationItemController(item);
      this.conversationItemMap.set(item.key, added);
      if (item.kind === 'private') this.#added.push(added as PrivateRow);
      return;
    }
    if (isOlder(item, row.item)) return;
    if (row.item.kind === 'private' && item.kind === 'private') item.remember(row.item);
    row.show(item);
  }

  async onImConversationChanged(conversation: ImConversation) {
    const { conversationType: type, targetId } = conversation;
    const uid = Number(targetId);
    if (!wasShown(conversation)) await untilDone(this, () => ImHideCacheManager.instance.getUsersHideStatus([uid]));
    await this.#take(conversation);
    this.sort();
    if (type === 1 && !this.rowOf(uid)) this.#eachSource((source) => source.onHidden?.());
  }

  /** Messages have come of which only the last one was told: reads all conversations that have changed. */
  async onMessagesSkipped() {
    this.#askSources('onMessagesSkipped');
    for (let before = 0, pages = 0; pages < MOST_PAGES && !this.closed; pages++) {
      const page = await imClient.getConversations(this.#types, PAGE, before);
      const oldest = page.at(-1);
      const isLast = !this.isKnown || page.length < PAGE || !oldest || this.#isUpToDate(oldest);
      await this.#takePage(page);
      if (isLast) return;
      before = oldest.sentTime;
    }
  }

  #isUpToDate({ conversationType, targetId, sentTime }: ImConversation) {
    return this.conversationItemMap.get(keyOf(conversationType, targetId))?.item.messageSendTime === sentTime;
  }

  onImConversationNotificationBlockedStatusChanged(key: string, isBlocked: boolean) {
    const row = this.conversationItemMap.get(key);
    if (row?.item.kind !== 'private' && row?.item.kind !== 'corner') return;
    row.item.isNotificationBlocked = isBlocked;
    row.update();
    this.sort();
  }

  /** Nothing is unread any more in a row that the user has opened, here or in a list of its own. */
  see(row: Row) {
    (this.conversationItemMap.get(row.key) ?? row).item.markSeen();
    row.update();
    this.sort();
  }

  handleRemoveConversationFromList(key: string) {
    if (!this.conversationItemMap.delete(key)) return;
    this.sort();
    if (this.conversationItemList.length < FILL) void this.handleOnLoad(); // there is nothing left to scroll
  }

  /** Puts all rows in order, and counts the unread messages anew. */
  sort() {
    if (this.closed) return;
    const owned = new Map(this.#sources.map((source): [ConversationSource, Row[]] => [source, []]));
    const main: Row[] = [];
    for (const row of [...this.conversationItemMap.values()].sort(compareTo)) {
      const owner = this.#sources.find((source) => source.owns?.(row.item));
      if (owner) owned.get(owner)?.push(row);
      else if (this.#isInReach(row.item)) main.push(row);
    }
    this.conversationItemList = this.#sources.reduce<readonly Row[]>(
      (rows, source) => source.arrange?.(rows) ?? rows,
      main,
    );
    for (const [source, rows] of owned) {
      source.rows = rows;
      source.update();
      if (source.badge) countUnread(source.badge, rows);
    }
    for (const [kind, badge] of badges) {
      const heard = main.filter(({ item }) => item.kind === kind && !item.isNotificationBlocked);
      countUnread(badge, heard);
    }
    this.update();

    const people = this.#added.splice(0);
    if (people.length) this.#eachSource((source) => source.onPeople?.(people));
  }

  /** False for a row that is older than all loaded conversations: the next page would come in above it. */
  #isInReach({ hasPlaceInTime, messageSendTime, kind }: ConversationModel): boolean {
    return kind === 'private' || kind === 'corner' || !hasPlaceInTime || this.noMore || messageSendTime > this.#before;
  }
}

function countUnread(badge: BadgeType, rows: readonly Row[]) {
  BadgeManager.instance.setBadgeCount(
    badge,
    rows.reduce((all, { item }) => all + item.unreadMessageCount, 0),
  );
}

/** True unless it is a private conversation that was never in the list. */
const wasShown = ({ conversationType, targetId }: ImConversation) =>
  conversationType !== 1 || isShownConversation(1, targetId);

const saidAt = (item: ConversationModel) => ('conversation' in item && item.conversation?.sentTime) || 0;

/** A page of conversations may have been read before the latest message came. */
const isOlder = (item: ConversationModel, shown: ConversationModel) => saidAt(item) > 0 && saidAt(item) < saidAt(shown);
