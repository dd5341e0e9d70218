import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { change, learn } from '#/base/learn';
import type { Json } from '#/base/record';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilAnswered, untilDone, untilTold } from '#/control/until_told';
import { ImHideCacheManager } from '#/control/user/im_hide_cache_manager';
import { UserBannedCacheManager } from '#/control/user/user_banned_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { ImMessageRow } from '#/features/chat/messages';
import { contentOfLatest, registerImMessageDispatcher } from '#/features/chat/open_chats';
import { keyOf } from '#/features/chat/shown_conversations';
import { Dadavav } from '#/model/dadavav';
import { ActivityDetailInfo, ChatNewActivityModel, ChatNewSwitchStatusModel } from '#/model/paid_greeting';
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

/** Why somebody is assigned to the matchmaker now, or isn't. */
type ChatNewStateBarType = 'finding' | 'limit' | 'coolDown' | 'turnOff';

/** What has become of a task, by the server's number. */
enum News {
  assigned = 1,
  done = 2,
  over = 3,
  earned = 5,
  round = 7,
}

/** Milliseconds for which a chat that nobody has answered stays, once its task is over. */
const FAREWELL = 2000;
/** So long after an answer about somebody was lost he is asked about again. */
const AGAIN = 3000;
/** Among so many messages are some of his, if he has ever written: nobody writes more without an answer. */
const RECENT = 100;
const loadTexts = () => DorvZTConfigManager.instance.refresh('sayhi_new_activity_tips_key');
const SPOKEN: readonly string[] = ['text', 'image', 'voice'] satisfies ImMessageRow['type'][];

/** A matchmaker's talks with those whom the server assigns to her. They stand in a list of their own until they are over. */
export class ChatNewMessageController extends ConversationSource {
  override readonly badge = 'makeSayhiMsgUnread';
  activity?: ChatNewActivityModel;
  status?: ChatNewSwitchStatusModel;
  /** What she has just earned, in yuan. */
  latestIncome = 0;
  readonly chatUserMap = new Map<number, ActivityDetailInfo>();
  /** As the server last told them. Each comes into the list once more is known of the other one. */
  readonly #tasks = new Map<number, ActivityDetailInfo>();
  /** Ends the counting of what is said, by user. */
  readonly #counting = new Map<number, () => void>();

  readonly turning = this.own(
    new Act(async () => {
      const isWanted = !this.isTurnedOn;
      const answer = await chatMakeFriendsAction.setChatNewSwitchStatus(isWanted ? 1 : 0);
      await this.getSwitchStatus(); // only the answer may have been lost
      if (answer.errorCode !== 0 && this.isTurnedOn !== isWanted) toastFailure(answer);
      else if (isWanted) showToastWidget('开启匹配成功');
    }),
  );

  override onInit() {
    this.listen('chatMakeFriends_activity_finish', () => void this.onLoad());
    this.listen('user_change_role_notification', () => void this.onLoad());
    this.listen('hide_chat_make_friends_reward', ({ uid, msg_type }) => void this.#hear(uid, msg_type));
  }

  override async onLoad() {
    const wasOn = this.getActivityInTimeBool();
    const read = (data: Json) => ChatNewActivityModel.fromJson(data);
    const ask = async () => (await chatMakeFriendsAction.getChatMakeFriendsActivityInfo()).read(read);
    const activity = await untilTold(this, ask);
    if (!activity) return;
    this.activity = activity;
    const isOn = this.getActivityInTimeBool();
    if (isOn) await Promise.all([this.#askAnew(), loadTexts()]);
    else for (const uid of this.chatUserMap.keys()) void this.#end(uid);
    if (isOn !== wasOn) emiter.emit('chatMakeFriends_user_role_refresh');
  }

  /** Somebody may have been given to her meanwhile, or a talk be over and have brought something. */
  override onMessagesSkipped() {
    if (this.getActivityInTimeBool()) void this.#askAnew();
  }

  #askAnew() {
    return Promise.all([untilDone(this, () => this.getSwitchStatus()), this.getTaskUserList()]);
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

  /** Others don't learn what the presents cost that the house gives in their name. */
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

  /** False where the server doesn't tell. */
  async getSwitchStatus(): Promise<boolean> {
    const answer = await this.whileOpen(chatMakeFriendsAction.getChatNewSwitchStatus());
    const status = answer?.read((data) => ChatNewSwitchStatusModel.fromJson(data));
    if (!status) return false;
    if (this.status && status.income > this.status.income) this.latestIncome = status.income - this.status.income;
    this.status = status;
    this.update();
    return true;
  }

  async getTaskUserList() {
    const read = ({ list }: Json) => readEach(list, ActivityDetailInfo).filter(({ uid }) => uid > 0);
    const coming = untilTold(this, async () => (await chatMakeFriendsAction.getPaySayHiTaskList()).read(read));
    const tasks = await learn(this.#tasks, coming, (tasks = []) => {
      for (const task of tasks) this.#take(task);
    });
    const uids = tasks?.map(({ uid }) => uid) ?? [];
    for (const uid of this.chatUserMap.keys()) if (!uids.includes(uid)) void this.learn(uid); // his talk may be over
    if (!uids.length) return;
    await Promise.all([
      ImHideCacheManager.instance.getUsersHideStatus(uids),
      UserBannedCacheManager.instance.batchFetchUserBannedStatus(uids),
    ]);
    await this.#follow(...uids);
  }

  /** Asks the server what there is between the matchmaker and somebody. */
  async learn(uid: number): Promise<ActivityDetailInfo | undefined> {
    if (!this.getActivityInTimeBool()) return;
    const read = (data: Json) => ActivityDetailInfo.fromJson({ uid, ...data });
    const answer = untilAnswered(this, () => chatMakeFriendsAction.getActivityInfo(uid));
    const coming = answer.then((answer) => answer?.read(read));
    const task = await learn(this.#tasks, coming, (task) => {
      if (task?.isOver) this.#tasks.delete(uid);
      else if (task) this.#take(task);
    });
    if (task) await this.#follow(uid);
    return task;
  }

  #take(task: ActivityDetailInfo) {
    const known = this.chatUserMap.get(task.uid);
    if (known?.id === task.id) known.catchUp(task);
    this.#tasks.set(task.uid, task);
  }

  /** Gives each of them a place in the list, also before anybody has written, until his task is over. */
  async #follow(...uids: readonly number[]) {
    const rows = uids.map(async (uid) => {
      const task = this.#tasks.get(uid);
      const known = this.chatUserMap.get(uid);
      if (!task) return void (await this.#end(uid));
      if (known?.id === task.id) return;
      this.#countIn(task);
      const [user, conversation] = await Promise.all([
        UserCacheManager.instance.loadUserInfo(uid, { isOnline: 1, source: 'im_private_conversation' }),
        imClient.getConversation(1, String(uid)),
      ]);
      const isShut =
        ImHideCacheManager.instance.isUserHide(uid) || (await UserBannedCacheManager.instance.isUserBanned(uid));
      if (this.#tasks.get(uid) !== task) return; // there is another one by now, or none
      if (!user) this.after(AGAIN, () => void this.#follow(uid)); // she is paid for talking with him
      if (!user || isShut || this.closed) return this.#stopCounting(uid);
      this.chatUserMap.set(uid, task);
      if (conversation) contentOfLatest(conversation);
      return new ImConversationPrivate(user, conversation ?? undefined);
    });
    this.list.put(...(await Promise.all(rows)).filter((row) => !!row));
    this.update();
  }

  /** Hears all that the two say from now on, wherever the user is. What was said before stands in the task. */
  #countIn(task: ActivityDetailInfo) {
    const { uid } = task;
    const count =
      (who: 'receiveCount' | 'sendCount') =>
      ({ type, rcMsg }: ImMessageRow) => {
        if (!SPOKEN.includes(type) || !rcMsg || rcMsg.messageId <= 0 || rcMsg.sentTime < task.toldAt) return;
        const count = task[who] + 1;
        change(this.#tasks, () => task.heard(who, count));
        this.list.rowOf(uid)?.update();
        this.update();
      };
    const counter = { onImMsgReceived: count('receiveCount'), onImMsgSend: count('sendCount') };
    this.#stopCounting(uid);
    this.#counting.set(uid, this.atClose(registerImMessageDispatcher(1, String(uid), counter)));
  }

  #stopCounting(uid: number) {
    this.#counting.get(uid)?.();
    this.#counting.delete(uid);
  }

  /** Anybody can say so, and the end of a task can delete a conversation: the server knows. */
  async #hear(uid: number, news: News) {
    if (news === News.round) this.chatUserMap.get(uid)?.countRound();
    else if (news === News.assigned || this.chatUserMap.has(uid)) await this.learn(uid);
    if (news === News.done || news === News.earned) await this.getSwitchStatus();
    this.update();
  }

  /** Whoever has said something, if only long before the task, moves to the other conversations. */
  async #end(uid: number) {
    const task = this.chatUserMap.get(uid);
    if (!task) return this.#stopCounting(uid);
    const words = await this.whileOpen(imClient.getHistory(1, String(uid), -1, RECENT));
    const hasAnswered = task.receiveCount > 0 || words?.some(({ senderUserId }) => senderUserId === String(uid));
    this.after(hasAnswered ? 0 : FAREWELL, () => {
      if (this.chatUserMap.get(uid) !== task) return; // another one has begun
      if (hasAnswered || task.receiveCount > 0) this.#forget(uid);
      else this.#remove(uid);
    });
  }

  #forget(uid: number) {
    this.#stopCounting(uid);
    this.chatUserMap.delete(uid);
    setAlreadyLookUsersWithIds(getAlreadyLookUsers().filter((id) => id !== uid));
    this.list.sort();
    this.update();
  }

  #remove(uid: number) {
    const conversation = this.list.rowOf(uid)?.item.conversation;
    this.list.handleRemoveConversationFromList(keyOf(1, uid));
    if (conversation) void clearConversation(conversation);
    this.#forget(uid);
  }

  // Who is new on the page of these talks.

  isNew = (uid: number) => !getAlreadyLookUsers().includes(uid);

  /** The matchmaker has seen all who are there now. */
  markAllSeen() {
    setAlreadyLookUsersWithIds([...new Set([...getAlreadyLookUsers(), ...this.chatUserMap.keys()])]);
    this.latestIncome = 0;
    this.update();
  }
}
