import { sources } from '#/api/fetcher';
import { action, click, me } from './event';

/** The user's room, if there still is one. */
const inRoom = () => {
  const room = sources.latestRoom();
  return room ? { room_id: room.roomId, room_type: room.roomType, game_type: room.gameType } : {};
};

/** Whether it was done to another user, or to the own one. */
const ofWhom = (isOther: boolean) => ({ type: isOther ? 1 : 0, ...inRoom() });

/** The chat room's own events. */
export const TrackChatRoom = {
  trackChatRoomDropDownBtnClick: click('chat_room_drop_down_btn_click', inRoom),
  trackChatRoomPatternSwitch: action('chat_room_pattern_switch', inRoom),
  trackChatRoomTopicSwitch: action('chat_room_topic_switch', inRoom),
  trackChatRoomBgSwitch: action('chat_room_bg_switch', inRoom),
  trackChatRoomCloseBtnClick: click('chat_room_close_btn_click', inRoom),
  trackChatRoomGiftBtnClick: click('chat_room_gift_btn_click', inRoom),
  trackChatRoomExpressionBtnClick: click('chat_room_expression_btn_click', inRoom),
  trackChatRoomVoiceBtnClick: click('chat_room_voice_btn_click', (isMuted: boolean) => ({
    muted: isMuted ? 1 : 0,
    ...inRoom(),
  })),
  trackChatRoomShareBtnClick: click('chat_room_share_btn_click', inRoom),
  trackChatRoomShareWechat: action('chat_room_sharewechat', inRoom),
  trackChatRoomShareWechatPyq: action('chat_room_sharewechatpyq', inRoom),
  trackChatRoomInfoWallClick: click('chat_room_info_wall_click', inRoom),
  trackChatRoomFollowBtnClick: click('chat_room_follow_btn_click', inRoom),
  trackChatRoomGuanzhu: action('chat_room_guanzhu', inRoom),
  trackChatRoomQuxiaoGuanzhu: action('chat_room_quxiaoguanzhu', inRoom),
  trackChatRoomYindaoguanzhu: action('chat_room_yindaoguanzhu', inRoom),

  trackChatRoomApplicationBtnClick: click('chat_room_application_btn_click', inRoom),
  trackChatRoomManagementAgreeClick: click('chat_room_management_agree', () => ({
    identity_uid: me().id,
    ...inRoom(),
  })),
  trackChatRoomZaixianyaoqing: action('chat_room_zaixianyaoqing', inRoom),
  trackChatRoomManagementMuted: action('chat_room_management_muted', ofWhom),
  trackChatRoomManagementOfflive: action('chat_room_management_offlive', inRoom),
  trackChatRoomUserCardOffliveClick: action('chat_room_user_card_offlive', ofWhom),
  trackChatRoomUserCardOffliveItem: action('chat_room_management_offlive_item', ofWhom),
  trackChatRoomMiniProfileSheguanli: action('chat_room_miniprofile_sheguanli', inRoom),
  trackChatRoomMiniProfileQuxiaoGuanli: action('chat_room_miniprofile_quxiaoguanli', inRoom),
  trackChatRoomLuckyKingBtnClick: click('chat_room_lucky_king_btn_click', inRoom),
  trackChatRoomTurnTableBtnClick: click('chat_room_turntable_btn_click', inRoom),
};
