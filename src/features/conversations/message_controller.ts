import { Controller } from '#/base/controller';
import { change } from '#/base/learn';
import { Logger } from '#/base/logger';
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
import { isMe } from '#/model/dadavav';
import { imClient } from '#/platform/im/im_client';
import type { ConversationType, ImConversation } from '#/platform/im/types';
import { attempt } from '#/utils/attempt';
import { Turns } from '#/utils/turns';
import { within } from '#/utils/within';
import { compareTo, ImConversationItemController } from './conversation_item';
import type { ConversationSource } from './conversation_source';
import { passOldConversations } from './legacy_pass';
import type { ConversationKind, ConversationModel, ImConversationPrivate } from './models';
import { compositeImConversation } from './private_conversation';
import { Relations } from './relations';
import { type SourceType, sources } from './sources';

/** Conversations that are read at once. */
const PAGE = 20;
/** So many new rows fill the screen. */
const FILL = 10;
/** Pages that are looked through for unread messages, so that the tab counts them. */
const MOST_UNREAD = 20;
/** Milliseconds that a conversation waits for one before it, or for somebody to be looked up. */
const PATIENCE = 5000;
/** Milliseconds from one look at those who write for the first time to the next. */
const BETWEEN_LOOKS = 1000;

type Row = ImConversationItemController;
type PrivateRow = ImConversationItemController<ImConversationPrivate>;

/** Where each kind's unread messages count. */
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

/** With whom the user talks, the latest first, and what `sources.ts` puts among them. */
export class MessageController extends Controller implements ImConversationChangeListener {
  /** All rows by their keys, also those of lists that sources keep. */
  readonly conversationItemMap = new Map<string, Row>();
  conversationItemList: readonly Row[] = [];
  /** Once for each user, what older versions have kept is looked through. */
  isProcessingLegacyShownConversation = false;
  /** There was a first page, if only an empty one. */
  isKnown = false;
  isLoading = false;
  noMore = false;

  readonly #sources = sources.map((Source) => new Source(this));
  readonly #types: ConversationType[] = [1, ...this.#sources.flatMap(({ types }) => types)];
  /** Begins after this time; 0 for the latest. */
  #before = 0;
  /** Counts the loads from the beginning: a newer one makes those before it void. */
  #run = 0;
  readonly #turns = new Turns<string>();
  /** Whom the sources haven't heard of yet. */
  readonly #added: PrivateRow[] = [];
  readonly #newcomers = new Map<string, ImConversation>();
  #isLooking = false;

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
    await this.refresh();
  }

  /** From the latest conversation on. */
  readonly refresh = async () => {
    if (this.closed) return;
    UserBannedCacheManager.instance.clear();
    this.#askSources('onLoad');
    await this.#loadAnew();
  };

  #askSources(how: 'onLoad' | 'onMessagesSkipped') {
    this.#eachSource((source) => untilDone(source, async () => (await source[how]?.()) !== false));
  }

  #eachSource(tell: (source: ConversationSource) => unknown) {
    for (const source of this.#sources) void attempt('conversation source', () => tell(source));
  }

  async #loadAnew() {
    this.#run++;
    this.#before = 0;
    this.noMore = false;
    await this.#load(true);
  }

  /** The next older ones. */
  readonly handleOnLoad = async () => {
    if (this.isKnown && !this.isLoading && !this.noMore) await this.#load(false);
  };

  async #load(isFirst: boolean) {
    const run = this.#run;
    const isValid = () => run === this.#run && !this.closed;
    this.isLoading = true;
    this.update();
    for (let pages = 1, found = 0, isDone = false; !isDone; pages++) {
      const page = await imClient.getConversations(this.#types, PAGE, this.#before).catch((error) => {
        Logger.error(`conversations can't be read: ${error}`);
        return [];
      });
      if (!isValid()) return;
      const oldest = page.at(-1)?.sentTime ?? 0;
      this.noMore = page.length < PAGE || (this.#before > 0 && oldest >= this.#before);
      this.#before = oldest;
      const before = this.conversationItemMap.size;
      await this.#takePage(page, isValid);
      if (!isValid()) return;
      found += this.conversationItemMap.size - before;
      const mayHoldUnread = isFirst && pages < MOST_UNREAD && page.some((one) => one.unreadMessageCount > 0);
      isDone = this.noMore || (found >= FILL && !mayHoldUnread);
    }
    this.isLoading = false;
    this.update();
  }

  /** Those that were shown before stand there at once. Others are looked at first, side by side. */
  async #takePage(page: readonly ImConversation[], isValid = () => !this.closed) {
    await this.#takeAll(page.filter(wasShown), isValid);
    if (!isValid()) return;
    this.isKnown = true;
    this.sort();

    const others = page.filter((one) => !wasShown(one));
    const uids = page.flatMap((one) => (one.conversationType === 1 && Number(one.targetId)) || []);
    const looking = this.#lookAt(uids);
    if (others.length) {
      await within(PATIENCE, looking);
      await this.#takeAll(others, isValid);
      if (isValid()) this.sort();
    }
    void looking.then(async () => {
      if (!isValid()) return;
      const late = others.filter((one) => wasShown(one) && !this.#hasRow(one));
      await this.#takeAll(late, isValid);
      if (late.length) this.sort();
      await this.#takeInWhatIsKnown(uids);
    });
  }

  #hasRow({ conversationType, targetId }: ImConversation) {
    return this.conversationItemMap.has(keyOf(conversationType, targetId));
  }

  /** One that takes long is waited for no longer, and comes in when it is ready. */
  async #takeAll(page: readonly ImConversation[], isValid: () => boolean) {
    let isOver = false;
    const take = async (one: ImConversation) => {
      await this.#take(one, isValid);
      if (isOver) this.sort();
    };
    await Promise.all(page.map((one) => attempt('conversation', () => take(one), PATIENCE)));
    isOver = true;
  }

  /** What the server knows of these people and the user. */
  async #lookAt(uids: readonly number[]) {
    if (!uids.length) return;
    await Promise.all([
      attempt('relations', () => this.source(Relations)?.learn(uids)),
      attempt('hidden users', () => untilDone(this, () => ImHideCacheManager.instance.getUsersHideStatus(uids))),
      attempt('banned users', () => UserBannedCacheManager.instance.batchFetchUserBannedStatus(uids)),
    ]);
  }

  /** The banned go, the others show what they are to the user. */
  async #takeInWhatIsKnown(uids: readonly number[]) {
    for (const uid of uids)
      if (this.rowOf(uid) && (await UserBannedCacheManager.instance.isUserBanned(uid))) {
        this.handleRemoveConversationFromList(keyOf(1, uid));
        void attempt('banned user', () => clearConversationVisibleLocalRecord(1, String(uid)));
      }
    for (const uid of uids) this.rowOf(uid)?.update();
  }

  /** That of the conversation with somebody. */
  rowOf(uid: number): PrivateRow | undefined {
    const row = this.conversationItemMap.get(keyOf(1, uid));
    return row?.item.kind === 'private' ? (row as PrivateRow) : undefined;
  }

  /** Puts a conversation into the list if it belongs there. */
  async #take(conversation: ImConversation, isValid = () => !this.closed) {
    const { conversationType: type } = conversation;
    const source = this.#sources.find(({ types }) => types.includes(type));
    const item = type === 1 ? await compositeImConversation(conversation) : await source?.modelOf?.(conversation);
    const isIn = item && (wasShown(conversation) || (await checkVisible(conversation)));
    if (item && isIn && isValid()) this.#put(item);
  }

  /** Shows something in the list: each in its row, or in a new one. */
  put(...items: readonly ConversationModel[]) {
    if (this.closed || !items.length) return;
    for (const item of items) this.#put(item);
    this.sort();
  }

  #put(item: ConversationModel) {
    const row = this.conversationItemMap.get(item.key);
    if (row && isOlder(item, row.item)) return;
    if (!row) {
      const added = new ImConversationItemController(item);
      this.conversationItemMap.set(item.key, added);
      if (item.kind === 'private') this.#added.push(added as PrivateRow);
      return;
    }
    if (row.item.kind === 'private' && item.kind === 'private') item.remember(row.item);
    if (isSeen(item, row.item)) item.markSeen();
    row.show(item);
  }

  onImConversationChanged(conversation: ImConversation) {
    const { conversationType: type, targetId } = conversation;
    const key = keyOf(type, targetId);
    if (!wasShown(conversation)) {
      this.#newcomers.set(key, conversation);
      return this.#lookAtNewcomers();
    }
    const mayBeUnknown = !this.conversationItemMap.has(key) || conversation.objectName === 'QV:FollowMsg';
    if (type === 1 && mayBeUnknown) void this.source(Relations)?.learn([Number(targetId)]);
    const change = async () => {
      await this.#take(conversation);
      this.sort();
    };
    return this.#turns.take(key, () => within(PATIENCE, change()));
  }

  /**
   * Whoever writes for the first time is looked at, all of them together, the latest first: hundreds may write at once.
   * Whom the server hides may write without end.
   */
  async #lookAtNewcomers() {
    if (this.#isLooking) return;
    this.#isLooking = true;
    while (this.#newcomers.size && !this.closed) {
      const page = [...this.#newcomers.values()].sort((a, b) => b.sentTime - a.sentTime).slice(0, PAGE);
      for (const { conversationType, targetId } of page) this.#newcomers.delete(keyOf(conversationType, targetId));
      await attempt('new conversations', () => this.#takePage(page));
      if (!page.every((one) => this.#hasRow(one))) this.#eachSource((source) => source.onHidden?.());
      if (page.length < PAGE) await new Promise<void>((rested) => this.after(BETWEEN_LOOKS, rested));
    }
    this.#isLooking = false;
  }

  /** Of what came while the user was away, only the last was told. */
  async onMessagesSkipped() {
    this.#askSources('onMessagesSkipped');
    if (!this.isKnown) return this.isLoading ? this.#loadAnew() : undefined; // what is being read may be from before
    const isAsBefore = ({ conversationType, targetId, sentTime }: ImConversation) =>
      this.conversationItemMap.get(keyOf(conversationType, targetId))?.item.messageSendTime === sentTime;
    for (let before = 0, pages = 0; pages < MOST_UNREAD; pages++) {
      const page = await imClient.getConversations(this.#types, PAGE, before);
      const oldest = page.at(-1);
      const isLast = page.length < PAGE || !oldest || isAsBefore(oldest);
      await this.#takePage(page);
      if (isLast) return;
      before = oldest.sentTime;
    }
  }

  onImConversationNotificationBlockedStatusChanged(key: string, isBlocked: boolean) {
    const row = this.conversationItemMap.get(key);
    if (row?.item.kind !== 'private' && row?.item.kind !== 'corner') return;
    row.item.isNotificationBlocked = isBlocked;
    row.update();
    this.sort();
  }

  /** The user opens it. */
  see(row: Row) {
    change(this, () => (this.conversationItemMap.get(row.key) ?? row).item.markSeen());
    row.update();
    this.sort();
  }

  handleRemoveConversationFromList(key: string) {
    if (!this.conversationItemMap.delete(key)) return;
    this.sort();
    if (this.conversationItemList.length < FILL) void this.handleOnLoad(); // nobody could scroll on from fewer
  }

  /** Brings each row to its place, and counts anew what is unread. */
  sort() {
    if (this.closed) return;
    const owned = new Map(this.#sources.map((source): [ConversationSource, Row[]] => [source, []]));
    const main: Row[] = [];
    for (const row of [...this.conversationItemMap.values()].sort(compareTo)) {
      const owner = this.#sources.find((source) => source.owns?.(row.item));
      if (owner) owned.get(owner)?.push(row);
      else if (this.#isInReach(row.item)) main.push(row);
    }
    this.conversationItemList = this.#sources.reduce(arranged, main);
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

  /** What is older than the loaded conversations would stand below them, and jump up with the next page. */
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

/** Of private ones, only those that were found worth it once. */
const wasShown = ({ conversationType, targetId }: ImConversation) =>
  conversationType !== 1 || isShownConversation(1, targetId);

const saidAt = (item: ConversationModel) => ('conversation' in item && item.conversation?.sentTime) || 0;

/** While somebody was looked up, he has written again. */
const isOlder = (item: ConversationModel, shown: ConversationModel) => saidAt(item) > 0 && saidAt(item) < saidAt(shown);

/** The user has read it: the same words don't become new again. After his own, what is new was said before them. */
const isSeen = (item: ConversationModel, shown: ConversationModel) =>
  saidAt(item) > 0 && saidAt(item) === saidAt(shown) && !shown.unreadMessageCount && !endsWithOwn(item);

const endsWithOwn = (item: ConversationModel) =>
  'conversation' in item && isMe(Number(item.conversation?.senderUserId));

function arranged(rows: readonly Row[], source: ConversationSource): readonly Row[] {
  try {
    return source.arrange?.(rows) ?? rows;
  } catch (error) {
    Logger.error(`arranging conversations failed with ${error}`);
    return rows;
  }
}
