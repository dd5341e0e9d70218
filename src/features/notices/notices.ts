import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { BadgeManager } from '#/control/badge_manager';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { trackWechatExchangeSuccessful } from '#/control/track/track_social';
import { untilDone } from '#/control/until_told';
import { tellOfClub } from '#/features/clubs/join_notice';
import { myClub } from '#/features/clubs/my_club';
import { updateFemaleGetGiftsProgress } from '#/features/gifts/free/free_gift_news';
import { eachFreeGift } from '#/features/gifts/free_gift_controller';
import { thisLogin } from '#/features/login/this_login';
import { countDynamicUnread } from '#/features/moments/count_notices';
import { receiveNoReward, receiveRain, receiveRainReward } from '#/features/red_packet_rain/receive_rain';
import { prompt } from '#/features/room/prompt';
import { RoomAgent } from '#/features/room/room_agent';
import { showKeyTask } from '#/features/tasks/key_task';
import { taskPops } from '#/features/tasks/sign_in';
import { showTaskPop } from '#/features/tasks/task_pop';
import { Dadavav, isMe } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { LiveRoomMsgCustomTipInfo, LiveRoomMsgNotice } from '#/model/live_room_msg';
import { GreetingNews } from '#/model/paid_greeting';
import { KeyTask, SignTaskModel, TaskNotificationModel } from '#/model/task';
import { UserLevelInfo } from '#/model/user_details';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    // A new like, follower or visitor of the user.
    like_me_message: undefined;
    follow_me_message: undefined;
    visitor_message: undefined;
    /** A video call of the user is over, however it went. */
    call_record_message: undefined;
    /** The user was removed from this club. */
    remove_from_group: number;
    /** A task of the user's club is done. */
    corner_get_reward_msg: true;
    /** A guest asks the user, who has a private room, for the mic. */
    request_to_join_private_room: PrivateMessageCtrl;
    update_level_info: UserLevelInfo;
    show_reward_center_dialog: Json;
    new_show_clock_dialog: Json;
    /** Something about a talk for which the user, a matchmaker, is paid. */
    hide_chat_make_friends_reward: { uid: number; news: GreetingNews };
  }
}

/** Handlers of private control messages. Most of them only emit an event. */
export const notices: Partial<Record<Kind, (message: PrivateMessageCtrl) => unknown>> = {
  [Kind.dynamicDetailUpdate]: () => untilDone(thisLogin(), countDynamicUnread),
  [Kind.likeMeMessage]: () => emiter.emit('like_me_message'),
  [Kind.followMeMessage]: () => emiter.emit('follow_me_message'),
  [Kind.visitorMessage]: () => emiter.emit('visitor_message'),
  [Kind.companyRoomVideoCallRecord]: () => emiter.emit('call_record_message'),
  [Kind.attentionTabUpdate]: () => BadgeManager.instance.setBadgeCount('attention', 1),
  [Kind.friendActionMessage]({ extra }) {
    const badges = BadgeManager.instance;
    if (decodeExtraJson(extra).is_apply === 1)
      badges.setBadgeCount('friendApplyUnread', badges.getBadgeCount('friendApplyUnread') + 1);
  },
  [Kind.partialCopy]({ sender, extra }) {
    const isWechat = decodeExtraJson(extra).type === 1;
    if (isWechat && !isMe(sender.id)) trackWechatExchangeSuccessful(sender.id);
  },

  [Kind.removeFromGroup]: ({ extra }) => emiter.emit('remove_from_group', Number(decodeExtraJson(extra).group_id) || 0),
  [Kind.joinCornerNotice]: tellOfClub,
  [Kind.performCornerTask]: () => emiter.emit('corner_get_reward_msg', true),
  [Kind.cornerFreeGift]: () => eachFreeGift(myClub.myCorner?.gid ?? 0, (gift) => gift.getFreeGift()),
  [Kind.femaleGetFreeGift]: updateFemaleGetGiftsProgress,
  [Kind.femaleGetFreeGiftOutDate]: () => emiter.emit('update_male_msg_state'),
  [Kind.chatMakeFriends]: tellOfGreeting,
  [Kind.chatMakeFriendsTaskUpdate]({ extra }) {
    if (GreetingNews.fromJson(decodeExtraJson(extra)).msgType !== ACTIVITY_OVER) return;
    emiter.emit('chatMakeFriends_activity_finish');
    emiter.emit('update_guanjian', ''); // its pendants go
  },

  [Kind.requestJoinPrivateRoom]: (message) => emiter.emit('request_to_join_private_room', message),
  [Kind.offLiveToast]({ extra }) {
    const words = decodeExtraJson(extra).toast_content;
    if (words) showToastWidget(String(words), { duration: 3000 });
  },
  [Kind.liveRoomCustomMessageTip]({ sender: fromUser, sentTime: time, extra }) {
    const told = toldIn(extra);
    if (!told || !Dadavav.instance.isMatchmaker()) return;
    const row = LiveRoomMsgCustomTipInfo.fromJson(told, { fromUser, time });
    RoomAgent.getLatestJoinRoom()?.messageAgent.dispatchReceivedLiveRoomMsg(row);
  },

  [Kind.updateLevelInfo]({ extra }) {
    const told = toldIn(extra);
    if (!told) return;
    const levelInfo = UserLevelInfo.fromJson(told);
    if (Dadavav.instance.changeUser((me) => Object.assign(me, { levelInfo })))
      emiter.emit('update_level_info', levelInfo);
  },
  [Kind.randomRedPacketReward]: receiveRain,
  [Kind.getRandomHostRedPacketReward]: receiveRainReward,
  [Kind.randomRedPacketNotGetReward]: receiveNoReward,
  [Kind.getNewRewardCenter]({ extra }) {
    const told = toldIn(extra);
    if (told && DorvZTConfigManager.instance.rewardCenterEnable && Dadavav.instance.isMatchmaker())
      emiter.emit('show_reward_center_dialog', told);
  },
  [Kind.clockNewMessageComplete]({ extra }) {
    const told = toldIn(extra);
    if (told) emiter.emit('new_show_clock_dialog', told);
  },
  [Kind.taskFinish]: finishTask,
  async [Kind.signInModel]({ extra }) {
    const offer = SignTaskModel.fromJson(decodeExtraJson(extra));
    if (await taskPops.askCanSignIn()) prompt(() => taskPops.canSignIn && showTaskPop(offer));
  },
  [Kind.keyTaskRemind]({ extra }) {
    const task = KeyTask.fromJson(decodeExtraJson(extra));
    if (task.taskContent.length && !RoomAgent.getLatestJoinRoom()) prompt(() => showKeyTask(task));
  },
};

/** Undefined for an empty record. */
function toldIn(extra: string): Json | undefined {
  const told = decodeExtraJson(extra);
  return Object.keys(told).length ? told : undefined;
}

/** The type of a `chatMakeFriends` that nobody has to hear of. */
const NO_NEWS = 4;
/** The type of a `chatMakeFriendsTaskUpdate`. */
const ACTIVITY_OVER = 2;

function tellOfGreeting({ sender: { id: uid }, extra }: PrivateMessageCtrl) {
  const news = GreetingNews.fromJson(decodeExtraJson(extra));
  if (!Dadavav.instance.isMatchmaker() || uid <= 0 || news.msgType <= 0 || news.msgType === NO_NEWS) return;
  emiter.emit('hide_chat_make_friends_reward', { uid, news });
}

function finishTask({ extra }: PrivateMessageCtrl) {
  void taskPops.setTaskCeterBadge();
  const task = TaskNotificationModel.fromJson(decodeExtraJson(extra));
  const { taskType, jumpUri, words } = task;
  if (taskType !== 'growing') showToastWidget(words);
  emiter.emit('task-finish-tip', [task]);
  if (taskType !== 'daily') prompt(() => showTaskPop(task));
  const room = RoomAgent.getLatestJoinRoom();
  if (!room) return;
  emiter.emit('refresh_back_pack');
  const row = { time: Date.now(), text: words, jumpUri, jumpText: ' 去看看', isSystem: false };
  room.messageAgent.dispatchReceivedLiveRoomMsg(new LiveRoomMsgNotice(row));
}
