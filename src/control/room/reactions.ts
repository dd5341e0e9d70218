import { emiter } from '#/base/events';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TestABManager } from '#/control/config/test_ab_manager';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { RoomMessageCtrl } from '#/control/message/messages';
import { FacialAnimationModel } from '#/model/facial_animation';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { GiftAnimateData } from '#/model/gift_animate_data';
import { isMap, type Json } from '#/model/record';
import { parseRoomScene } from '#/model/room_scene';
import { UserInfo } from '#/model/user';
import { WishListModel } from '#/model/wish_list';
import { AudioUtil } from '#/utils/audio_util';
import { decodeExtraJson } from '#/utils/common_util';
import { Dadavav } from '#/utils/dadavav';
import { Logger } from '#/utils/logger';
import { trackHotPushOthersTermination } from '#/utils/track/track_personal';
import type { RoomController } from './room_controller';
import { roomViews } from './room_views';
import { userOf } from './rows';

declare module '#/base/events' {
  interface AppEvents {
    /** Somebody has joined the club of the room. */
    enter_corner_msg: UserInfo;
    auction_show_reward: { user: UserInfo; reward_name: string; reward_icon: string };
    show_new_year_dialog: { reward_round: number };
    /** The small web page over the room shows something else by now. */
    'refresh-mini-webview-data': undefined;
    'medal-collect-completed': {
      wish_list_number: number;
      wish_list_model: WishListModel;
      svg_id: number;
      svg: string;
      recipient_name: string;
    };
    update_company_room_gift_record: Json;
  }
}

type Reaction = (room: RoomController, message: RoomMessageCtrl, extra: Json) => unknown;

const me = () => Dadavav.instance.currentLogonUser;

const toMe =
  (react: Reaction): Reaction =>
  (room, message, extra) =>
    message.target === String(me()?.id) && react(room, message, extra);
const toRoom =
  (react: Reaction): Reaction =>
  (room, message, extra) =>
    message.target === message.roomId && react(room, message, extra);
const toRoomOrMe =
  (react: Reaction): Reaction =>
  (room, message, extra) =>
    [message.roomId, String(me()?.id)].includes(message.target ?? '') && react(room, message, extra);
const toMatchmaker = (react: Reaction): Reaction =>
  toRoomOrMe((room, message, extra) => room.isOwner && Dadavav.instance.isMatchmaker() && react(room, message, extra));

/** What a room does when it is told so by somebody who may, a line for each kind of control message. */
const reactions: Partial<Record<Kind, Reaction>> = {
  [Kind.joinChatRoom]: toRoom((room, { sender }, extra) => room.onUserJoinRoom(sender, extra)),
  [Kind.leaveChatRoom]: (room, { sender }) => room.onUserLeaveRoom(sender),
  [Kind.kickOutRoom]: toRoom(
    (room, _message, { kick_user, kick_end_time }) =>
      isMap(kick_user) && kick_end_time !== undefined && room.onKickOutRoom(UserInfo.fromJson(kick_user)),
  ),

  // The mic.
  [Kind.joinLiveRequest]: toMe((room, { sender }, { be_invited }) =>
    room.handleHostReceiveJoinLiveRequest(sender, be_invited === 1),
  ),
  [Kind.joinLiveCancel]: toMe((room, { sender, sentTime }) => room.onJoinLiveCancel(sender, sentTime)),
  [Kind.responseJoinLive]: toMe((room, { sender }, { response_code = -1 }) =>
    room.handleAudienceReceivedJoinLiveResponse(sender, Number(response_code)),
  ),
  [Kind.inviteJoinLive]: toMe((room, { sender }, { auto_invite, role = '' }) => {
    if (TestABManager.disabledInviteJoinInLiveRoom()) return;
    if (room.roomInfo.isAuctionRoom) return room.auctionController?.onInviteJoinLive(sender, String(role));
    return room.onInviteJoinLive(sender, auto_invite === 1);
  }),
  [Kind.kickOffLive]: (room, { target }) => room.handleHostKickUserOffLive(Number(target)),
  [Kind.muteLive]: toMe((room, { sender }, { mute }) => room.onCurrentUserMute(sender, mute === 1)),
  [Kind.requestUserChange]: (room, _message, extra) => room.handleRequestUserChange(extra),

  // What the room is, and who people are.
  [Kind.closeLiveRoom]: toRoom((room, { sender }, extra) => room.onCloseLiveRoom(sender, extra)),
  [Kind.changeLiveRoomInfo]: toRoom((room, { sender }, extra) => room.onChangeLiveRoomInfo(sender, extra)),
  [Kind.changeChatRoomInfo]: (room, _message, extra) => room.handleUpdateChatRoomInfo(extra),
  [Kind.changeRoomScene]: toRoom((room, _message, { scene = 0 }) => room.onChangeRoomScene(parseRoomScene(scene))),
  [Kind.refreshHostInfo]: toRoom((room, _message, extra) => room.onRefreshHostInfo(extra)),
  [Kind.refreshUserInfo]: toRoom((room, { sender }, extra) => room.onRefreshUserInfo(sender, extra)),

  // Presents and games.
  [Kind.sendGift]: receiveGift,
  [Kind.scrawlGift]: (room, _message, { fromUser, targetUser, price = 0, ...drawing }) =>
    room.onScrawlGiftSend(UserInfo.fromJson(fromUser), UserInfo.fromJson(targetUser), Number(price), drawing),
  [Kind.sendFacialAnimation]: toRoom(async (room, { sentTime }, extra) => {
    const { user_id, animation_index = -1, animation_item: item, animation_result: result } = extra;
    const user = await userOf(user_id);
    if (!user || !isMap(item) || !Object.keys(item).length) return;
    const dice = isMap(result) ? Number(result.dice_result ?? 0) : 0;
    room.onSendFacialAnimation?.(user, Number(animation_index), FacialAnimationModel.fromJson(item), dice, sentTime);
  }),
  [Kind.receiveGiftRankStatusChanged]: toRoom((room, _message, extra) => room.onReceiveGiftRankStatusChanged?.(extra)),
  [Kind.activeMedal]: async (_room, _message, { recipient_id, medal }) => {
    const recipient = await userOf(recipient_id);
    if (recipient) announceMedal(decodeExtraJson(String(medal ?? '')), recipient);
  },
  [Kind.changeAuctionInfo]: (room, _message, extra) => room.auctionController?.handleUpdateAuction(extra),
  [Kind.auctionReward]: (_room, _message, { user, reward_name, reward_icon }) => {
    if (!reward_name || !reward_icon) return;
    const reward = { reward_name: String(reward_name), reward_icon: String(reward_icon) };
    emiter.emit('auction_show_reward', { user: UserInfo.fromJson(user), ...reward });
  },
  [Kind.openAngelRoom]: toRoom((room, _message, extra) => room.onOpenAngelRoom?.(extra)),
  [Kind.finishAngelRoom]: toRoom((room, _message, { angel_list }) => room.onFinishAngelRoom?.(angel_list)),
  [Kind.liveSayLoveTask]: toRoom((room, _message, extra) => room.sayLoveController?.handleMsgReceiver(extra)),
  [Kind.soundEmoji]: toRoom(() => AudioUtil.playApplaud()),

  // Becoming a private room, as older apps ask for it and as this one does.
  [Kind.requestToConvertPrivate]: toRoom((room, { sender }) => room.onRequestToConvertPrivate?.(sender)),
  [Kind.responseToConvertPrivate]: toRoom((room, { sender }, { response_code = -1 }) =>
    room.onResponseToConvertPrivate?.(sender, Number(response_code)),
  ),
  [Kind.cancelConvertPrivate]: toRoom((room, { sender }) => room.onCancelConvertPrivate?.(sender)),
  [Kind.convertToPrivate]: toRoom((room, { sender }) => room.onConvertToPrivate?.(sender)),
  [Kind.newRequestToConvertPrivate]: toRoom((room, { sender }, { target_user: user }) =>
    room.convertPrivateController?.handleRequestToConvertPrivate(
      sender,
      isMap(user) ? UserInfo.fromJson(user) : undefined,
    ),
  ),
  [Kind.newResponseToConvertPrivate]: toRoom((room, { sender }, { response_code = -1 }) =>
    room.convertPrivateController?.handleResponseToConvertPrivate(sender, Number(response_code)),
  ),
  [Kind.newCancelConvertPrivate]: toRoom((room, { sender }) =>
    room.convertPrivateController?.handleCancelConvertPrivate(sender),
  ),
  [Kind.newConvertToPrivate]: toRoom((room, { sender }) =>
    room.convertPrivateController?.handleConvertToPrivate(sender),
  ),
  [Kind.startPublish]: toRoom((room, { sender }, { stream_id }) => {
    const isHisGuest = room.isOwner && room.roomInfo.roomType === 'PRIVATE' && sender.gender === Gender.male;
    if (stream_id && isHisGuest) room.convertRewardDuvArurController?.handleGetPrivateEndTime(sender.id);
  }),
  [Kind.conversionToPrivate]: toRoomOrMe((room, _message, extra) => {
    const seat = room.checkUserOnLive(Number(extra.target_id));
    if (!seat || seat.publisher?.gender === Gender.female) return;
    if (extra.type === 0) room.convertRewardController?.handleSetRewardData(extra);
    if (extra.type === 1) room.convertRewardDuvArurController?.handleSetRewardData(extra);
  }),

  // … or one for two.
  [Kind.requestToConvertRoomCompany]: toRoom((room, message) =>
    room.convertCompanyController?.handleRequestConvertToCompanyRoomMsgReceived(message),
  ),
  [Kind.responseToConvertRoomCompany]: toRoom((room, message) =>
    room.convertCompanyController?.handleResponseConvertToCompanyRoomMsgReceived(message),
  ),
  [Kind.requestToCarryToRoomCompany]: (room, message) =>
    message.needCurrentUserHandle &&
    room.carryLiveUserToCompanyController?.handleRequestCarryToCompanyRoomMsgReceived(message),
  [Kind.responseToCarryToRoomCompany]: (room, message) =>
    message.needCurrentUserHandle &&
    room.carryLiveUserToCompanyController?.handleResponseConvertToCompanyRoomMsgReceived(message),
  [Kind.companyRoomGiftRecord]: (_room, _message, extra) =>
    Object.keys(extra).length && emiter.emit('update_company_room_gift_record', extra),

  // Activities.
  [Kind.enterCorner]: (_room, { sender }) => emiter.emit('enter_corner_msg', sender),
  [Kind.hostCompleteTask]: toRoom((room, _message, extra) => {
    const isHostOnMic = room.isOwner && !!room.onLiveUsersController.getOnLiveHost();
    if (isHostOnMic && DorvZTConfigManager.instance.rewardCenterEnable) room.onHostCompleteTask(extra);
  }),
  [Kind.renewSuccessByNewBie]: toMe(() => roomViews.handleSetNewbieRenewSuccess?.()),
  [Kind.liveRoomActivityMessage]: toRoomOrMe((room, _message, extra) =>
    room.messageController.handleActivityMessageTip(extra),
  ),
  [Kind.liveRoomRefreshH5]: toRoomOrMe((_room, _message, { need_reward, need_refresh, reward_round = 0 }) => {
    if (need_reward === 1) emiter.emit('show_new_year_dialog', { reward_round: Number(reward_round) });
    if (need_refresh === 1) emiter.emit('refresh-mini-webview-data');
  }),
  [Kind.hotPushCard]: toMatchmaker((_room, _message, extra) => {
    // The key says seconds, and the server sends milliseconds.
    if (extra.content) roomViews.showHotIntroduceCard?.(extra, Number(extra.dismiss_second ?? 5000));
  }),
  [Kind.hotPushCardFinished]: toMatchmaker((room, _message, { type = 0 }) => {
    if (type === 0) trackHotPushOthersTermination();
    room.hotPushController?.handleEndAnimationFinished({ finishedStr: type === 0 ? '督导已终止热推' : '' });
  }),
};

/** What else was said before the user came is over. Who came and left again in that time isn't there. */
const LASTING = [
  Kind.joinChatRoom,
  Kind.leaveChatRoom,
  Kind.sendGift,
  Kind.activeMedal,
  Kind.companyRoomGiftRecord,
  Kind.requestToCarryToRoomCompany,
  Kind.responseToCarryToRoomCompany,
];
/** Who came or went while the user was away did so long ago. */
const OF_THE_MOMENT = [Kind.joinChatRoom, Kind.leaveChatRoom];

/** Whatever a message holds, it costs only itself. `isHistory`: it was said before the user came. */
export async function react(
  room: RoomController,
  message: RoomMessageCtrl,
  { isHistory = false, isOffline = false } = {},
) {
  const { ctrlType, extraMap = {} } = message;
  if ((isHistory && !LASTING.includes(ctrlType)) || (isOffline && OF_THE_MOMENT.includes(ctrlType))) return;
  try {
    await reactions[ctrlType]?.(room, message, extraMap);
  } catch (error) {
    Logger.error(`${Kind[ctrlType]} failed with ${error}`);
  }
}

/** A gift may be told of more than once, and is given once. */
async function receiveGift(room: RoomController, { sender, target }: RoomMessageCtrl, extra: Json) {
  const recipient = await userOf(target);
  if (!recipient || (extra.uuid && !room.messageAgent.isNewGift(String(extra.uuid)))) return;
  const gift = GiftModel.fromJson(decodeExtraJson(String(extra.gift ?? '')));
  const event = {
    sender: sender.nick,
    recipient: String(extra.recipient_name ?? ''),
    gift,
    avatar: sender.portrait,
    recipient_user: recipient,
    send_user: sender,
    isFindGift: gift.luckyGift === 1,
  };
  room.onGiftSent(GiftAnimateData.fromGift(event, Number(extra.gift_count ?? 1)));
}

/** It is celebrated like a wish that came true. */
function announceMedal({ medal_id, medal_name, medal_img, medal_animation }: Json, finisher: UserInfo) {
  const wish = WishListModel.fromJson({
    gift_id: medal_id,
    gift_name: medal_name,
    gift_icon: medal_img,
    gift_svg: medal_animation,
    expect_num: 1,
    current_num: 1,
  });
  emiter.emit('medal-collect-completed', {
    wish_list_number: 2,
    wish_list_model: Object.assign(wish, { finisher }),
    svg_id: 2,
    svg: wish.giftSvg,
    recipient_name: finisher.nick,
  });
}
