import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilAnswered, untilTold } from '#/control/until_told';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { UserBannedCacheManager } from '#/control/user/user_banned_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { ImMessageRow } from '#/features/chat/messages';
import { registerImMessageDispatcher } from '#/features/chat/open_chats';
import { keyOf } from '#/features/chat/shown_conversations';
import { Dadavav } from '#/model/dadavav';
import {
  ActivityDetailInfo,
  ChatNewActivityModel,
  ChatNewSwitchStatusModel,
  type GreetingNews,
} from '#/model/paid_greeting';
import { imClient } from '#/platform/im/im_client';
import { getAlreadyLookUsers, setAlreadyLookUsersWithIds } from '#/utils/prefs/social';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { clearConversation } from './clear_conversation';
import { ConversationSource } from './conversation_source';
import { type ConversationModel, ImConversationPrivate } from './models';

declare module '#/base/events' {
  interface AppEvents {
    /** The server has ended paid greetings for everybody. */
    chatMakeFriends_activity_finish: undefined;
    /** They are offered to the user now, or no more. */
    chatMakeFriends_user_role_refresh: undefined;
  }
}

/** Whether users are being assigned to the matchmaker, and if not, why. */
type ChatNewStateBarType = 'finding' | 'limit' | 'coolDown' | 'turnOff';

/** What has become of a task, by the server's number. */
enum News {
  assigned = 1,
  done = 2,
  over = 3,
  earned = 5,
  round = 7,
}

/** Milliseconds for which an unanswered chat stays once its task is over. */
const FAREWELL = 2000;
/** Nobody writes more messages than this without an answer. */
const RECENT = 100;
/** Messages that count for a task. */
const SPOKEN: readonly string[] = ['text', 'image', 'voice'] satisfies ImMessageRow['type'][];

/**
 * A matchmaker's talks with the users whom the server assigns to her. They stand in a list of their own until their tasks
 * are over.
 */
export class ChatNewMessageController extends ConversationSource {
  override readonly badge = 'makeSayhiMsgUnread';
  activity?: ChatNewActivityModel;
  status?: ChatNewSwitchStatusModel;
  /** What the matchmaker has just earned, in yuan. */
  latestIncome = 0;
  /** The tasks, by user. */
  readonly chatUserMap = new Map<number, ActivityDetailInfo>();
  /** Each stops counting the messages with a user. */
  readonly #counters = new Map<number, () => void>();

  readonly turning = this.own(
    new Act(async () => {
      const state = this.isTurnedOn ? 0 : 1;
      const answer = await chatMakeFriendsAction.setChatNewSwitchStatus(state);
      if (answer.errorCode !== 0) toastFailure(answer);
      else if (state === 1) showToastWidget('开启匹配成功');
      await this.getSwitchStatus();
    }),
  );

  override onInit() {
    this.listen('chatMakeFriends_activity_finish', () => void this.onLoad());
    this.listen('user_change_role_notification', () => void this.onLoad());
    this.listen('hide_chat_make_friends_reward', ({ uid, news }) => this.#take(uid, news));
  }

  override async onLoad() {
    const wasOn = this.getActivityInTimeBool();
    const read = (data: Json) => ChatNewActivityModel.fromJson(data);
    const ask = async () => (await chatMakeFriendsAction.getChatMakeFriendsActivityInfo()).read(read);
    const activity = await untilTold(this, ask);
    if (!activity) return;
    this.activity = activity;
    const isOn = this.getActivityInTimeBool();
    if (isOn)
      await Promise.all([this.#loadTalks(), DorvZTConfigManager.instance.refresh('sayhi_new_activity_tips_key')]);
    else for (const uid of this.chatUserMap.keys()) void this.#end(uid);
    if (isOn !== wasOn) emiter.emit('chatMakeFriends_user_role_refresh');
  }

  override onMessagesSkipped() {
    if (this.getActivityInTimeBool()) void this.#loadTalks();
  }

  #loadTalks() {
    return Promise.all([untilTold(this, () => this.getSwitchStatus()), this.getTaskUserList()]);
  }

  /** Only matchmakers take part. */
  getActivityInTimeBool() {
    return Dadavav.instance.isMatchmaker() && this.activity?.enable === 1;
  }

  get isTurnedOn() {
    return (this.status?.state ?? 0) !== 0;
  }

  get stateBar(): ChatNewStateBarType {
    const { hasCount, cdState } = this.status ?? {};
    if (!this.isTurnedOn) return 'turnOff';
    if (!hasCount) return 'limit';
    return cdState === 1 ? 'coolDown' : 'finding';
  }

  /** The server sends the gifts of a task in the user's name, who doesn't see what they cost. */
  getChatDiamondDisplayBool(giftId: number) {
    const { firstStage, secondStage } = this.activity ?? {};
    return !!Dadavav.instance.currentLogonUser?.role || ![firstStage?.giftId, secondStage?.giftId].includes(giftId);
  }

  override owns(item: ConversationModel) {
    return item.kind === 'private' && this.taskWith(item.targetUser.id) !== undefined;
  }

  taskWith(uid: number): ActivityDetailInfo | undefined {
    return this.getActivityInTimeBool() ? this.chatUserMap.get(uid) : undefined;
  }

  async getSwitchStatus(): Promise<ChatNewSwitchStatusModel | undefined> {
    const answer = await this.whileOpen(chatMakeFriendsAction.getChatNewSwitchStatus());
    const status = answer?.read((data) => ChatNewSwitchStatusModel.fromJson(data));
    this.status = status ?? this.status;
    this.update();
    return status;
  }

  async getTaskUserList() {
    const read = ({ list }: Json) => readEach(list, ActivityDetailInfo).filter(({ uid }) => uid > 0);
    const tasks = await untilTold(this, async () => (await chatMakeFriendsAction.getPaySayHiTaskList()).read(read));
    const uids = tasks?.map(({ uid }) => uid) ?? [];
    for (const uid of this.chatUserMap.keys()) if (!uids.includes(uid)) void this.learn(uid); // it may be over
    if (!tasks?.length) return;
    await Promise.all([
      ImHideCacheManager.instance.getUsersHideStatus(uids),
      UserBannedCacheManager.instance.batchFetchUserBannedStatus(uids),
    ]);
    await this.#add(tasks);
  }

  /** Loads the task with one user. */
  async learn(uid: number) {
    if (!this.getActivityInTimeBool()) return;
    const answer = await untilAnswered(this, () => chatMakeFriendsAction.getActivityInfo(uid));
    const task = answer?.read((data) => ActivityDetailInfo.fromJson({ uid, ...data }));
    if (task?.isOver) await this.#end(uid);
    else if (task) await this.#add([task]);
  }

  /** Each user gets a row, also before anybody has written. */
  async #add(tasks: readonly ActivityDetailInfo[]) {
    const rows = await Promise.all(tasks.map((task) => this.#begin(task)));
    this.list.put(...rows.filter((row) => !!row));
    this.update();
  }

  async #begin(task: ActivityDetailInfo) {
    const { uid } = task;
    const [user, conversation, isBanned] = await Promise.all([
      UserCacheManager.instance.loadUserInfo(uid, { isOnline: 1, source: 'im_private_conversation' }),
      imClient.getConversation(1, String(uid)),
      UserBannedCacheManager.instance.isUserBanned(uid),
    ]);
    if (!user || isBanned || ImHideCacheManager.instance.isUserHide(uid) || this.closed) return;
    this.chatUserMap.set(uid, task);
    if (!this.#counters.has(uid)) this.#counters.set(uid, this.#count(uid));
    return new ImConversationPrivate(user, conversation ?? undefined);
  }

  /** Counts what the two say, whichever page is open. */
  #count(uid: number) {
    const count =
      (who: 'receiveCount' | 'sendCount') =>
      ({ type }: ImMessageRow) => {
        if (!SPOKEN.includes(type)) return;
        this.chatUserMap.get(uid)?.count(who);
        this.list.rowOf(uid)?.update();
        this.update();
      };
    const counter = { onImMsgReceived: count('receiveCount'), onImMsgSend: count('sendCount') };
    return this.atClose(registerImMessageDispatcher(1, String(uid), counter));
  }

  #take(uid: number, { msgType, incomeToday = -1, incomeLatest = 0 }: GreetingNews) {
    if (msgType === News.assigned) void this.learn(uid);
    if (msgType === News.round) this.chatUserMap.get(uid)?.countRound();
    if (msgType === News.done || msgType === News.over) void this.#end(uid);
    if (msgType === News.done || msgType === News.earned) {
      if (this.status && incomeToday >= 0) this.status.income = incomeToday;
      if (incomeLatest > 0) this.latestIncome = incomeLatest;
    }
    this.update();
  }

  /** The conversation joins the others, or is deleted if the user has never written. */
  async #end(uid: number) {
    if (!this.chatUserMap.has(uid)) return;
    const messages = await imClient.getHistory(1, String(uid), -1, RECENT);
    if (messages.some(({ senderUserId }) => senderUserId === String(uid))) this.#forget(uid);
    else this.after(FAREWELL, () => this.#delete(uid));
  }

  #delete(uid: number) {
    const conversation = this.list.rowOf(uid)?.item.conversation;
    this.list.handleRemoveConversationFromList(keyOf(1, uid));
    if (conversation) void clearConversation(conversation);
    this.#forget(uid);
  }

  #forget(uid: number) {
    this.#counters.get(uid)?.();
    this.#counters.delete(uid);
    this.chatUserMap.delete(uid);
    setAlreadyLookUsersWithIds(getAlreadyLookUsers().filter((id) => id !== uid));
    this.list.sort();
    this.update();
  }

  isNew = (uid: number) => !getAlreadyLookUsers().includes(uid);

  /** The matchmaker leaves the page of these talks. */
  markAllSeen() {
    setAlreadyLookUsersWithIds([...new Set([...getAlreadyLookUsers(), ...this.chatUserMap.keys()])]);
    this.latestIncome = 0;
    this.update();
  }
}
