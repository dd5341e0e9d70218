import { Keyboard } from 'react-native';
import { type AppEvents, emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { toPage } from '#/base/navigation';
import { bool, int, type Json } from '#/base/record';
import { jumpUtil } from '#/components/open_person';
import { followLink } from '#/features/links/follow';
import { showProhibitAccountNotNormalTipDialog } from '#/features/login/suspend_dialogs';
import { handleRefreshBlindDateCard } from '#/features/marriage_cards/marriage_card';
import { isUserOnLive } from '#/features/room/pre_check';
import { RoomAgent } from '#/features/room/room_agent';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { Dadavav } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { ProhibitModel } from '#/model/suspend';
import { openOutside } from '#/platform/device/open_outside';
import type { LogUploadEvent } from '#/plugins/dorv_log_uploader/dorv_log_uploader';
import { LogUploader } from '#/utils/log_uploader';
import { showToastWidget } from '#/utils/toast/toast_util';
import {
  enterRoom,
  leaveClub,
  openChat,
  openEvaluation,
  openGifts,
  openOther,
  sayInChat,
  startOwnRoom,
} from './open_pages';
import { refuse } from './refuse';
import { requestAction } from './requests';
import { selling } from './selling';
import { shareInApp } from './share_in_app';
import { offerToShare, shareNow } from './sharing';
import { textOf } from './text_of';
import type { WebHost } from './web_host';

declare module '#/base/events' {
  interface AppEvents {
    // What web pages tell the app.
    selectTreasureBox: undefined;
    refresh_gift_wall: undefined;
    refresh_back_pack: undefined;
    /** The activities that an embedded page recommends. */
    set_embed_recommend: [Json];
  }
}

/** Handles a message. Throws if its data are wrong. */
type Act = (data: Json, host: WebHost) => unknown;

type Plain = { [K in keyof AppEvents]: AppEvents[K] extends undefined ? K : never }[keyof AppEvents];

const emits =
  (event: Plain): Act =>
  () =>
    emiter.emit(event);

/** Without data these count as unknown messages. */
export const needData = new Set(['shareAppMessage', 'wx_share', 'enter_room', 'phone_call', 'send_gift_success']);

/** What the messages of web pages do, by name. */
export const messages: Record<string, Act> = {
  // The page itself.
  go_back: (_, host) => host.goBack(),
  closeAllWebview(_, host) {
    emiter.emit('current_user_info.fetch');
    host.close();
  },
  blind_date_page_pop: (_, host) => host.close(),
  hide_keyboard(_, host) {
    Keyboard.dismiss();
    host.run('document.activeElement?.blur()');
  },
  show_toast({ toast_content }, host) {
    toast(textOf(toast_content));
    host.close();
  },
  show_toast_h5: ({ content }) => toast(String(content ?? '')),
  show_close_account_dialog(data) {
    void showProhibitAccountNotNormalTipDialog(ProhibitModel.fromJson(data));
  },

  // Opening other pages.
  recharge: toPage('/personal/diamond'),
  backpack: () => RoomAgent.getLatestJoinRoom()?.gifts.openBackpack(),
  show_gift_wrap: openGifts,
  jump_to_corner: leaveClub,
  recharge_live: () => RoomAgent.getLatestJoinRoom() && showChargeDialog(),
  wechat_qr_code: toPage('/official_supervision'),
  match_maker_reward: toPage('/personal/match_maker_reward'),
  userProfile({ uid, from }) {
    Logger.info('webview jump to user data page');
    void jumpUtil.jumpToUserDataPage(int(0).read(uid), { fromPage: textOf(from) });
  },
  to_im_page: ({ uid, from }) => openChat(int(0).read(uid ?? 0), textOf(from)),
  share_H5_to_screen: forOthers(sayInChat),
  enter_room: enterRoom,
  open_room: startOwnRoom,
  match_maker_evaluation: openEvaluation,
  show_other_webview_page: openOther,
  router_push_uri({ jump_uri }) {
    followLink(textOf(jump_uri).trim());
  },
  async phone_call({ tel }) {
    const number = textOf(tel);
    if (!/^[\d+*#,; ()-]+$/.test(number)) return toast('暂未支持的电话号码');
    await openOutside(`tel://${number.replace(/[ ()-]/g, '').replaceAll('#', '%23')}`);
  },

  ...selling,

  // News for other parts of the app.
  blind_date_card_refresh: handleRefreshBlindDateCard,
  refresh_my_page: emits('current_user_info.fetch'),
  selectTreasureBox: emits('selectTreasureBox'),
  refresh_gift_wall: emits('refresh_gift_wall'),
  refresh_back_pack: emits('refresh_back_pack'),
  set_embed_page_recommend(data) {
    Logger.info(`receive embed page recommend: ${JSON.stringify(data)}`);
    emiter.emit('set_embed_recommend', [data]);
  },

  // Sharing.
  shareAppMessage: forOthers(offerToShare),
  wx_share: forOthers(shareNow),
  h5_share: forOthers(shareInApp),
  save_qr_code: (data, { options }) => (options.saveQrCode ?? refuse)(data),
  shareQrcodeImage: forOthers((data, { options }) => (options.shareQrCode ?? refuse)(data)),

  // Questions.
  get_self_info(_, host) {
    const user = Dadavav.instance.currentLogonUser;
    host.answer('get_self_info', user ? { code: 1, user: user.toJson() } : { code: -1 });
  },
  get_live_info(_, host) {
    const room = RoomAgent.getLatestJoinRoom()?.roomInfo;
    const status = isUserOnLive() ? 2 : 1;
    host.answer('get_live_info', room ? { status, room_info: room.toJson() } : { status: -1 });
  },
  get_room_onlive_users(_, host) {
    const room = RoomAgent.getLatestJoinRoom();
    if (!room || !Dadavav.instance.currentLogonUser) return;
    const users = room.getOnLiveUsers().map(seatJson);
    host.answer('get_room_onlive_users', { users, room_info: room.roomInfo.toJson() });
  },
  h5_request_action: requestAction,
  get_client_log(_, host) {
    LogUploader.registerUploadListener('js_bridge', (event) => tellOfLog(event, host));
    LogUploader.upload();
  },

  /** Subscribes the page to the server's messages about a scene. */
  subscribe_scene(data, host) {
    if (!('sceneId' in data && 'subscribe' in data)) return;
    const scene = textOf(data.sceneId);
    if (!bool(false).read(data.subscribe)) return host.unsubscribeScene(scene);
    host.subscribeScene(scene, (content) => {
      if (!content) return;
      Logger.info(`receive subscribe msg, sceneId:${scene}, ${content.length} characters`);
      host.answer('subscribe_scene_receive', { data: JSON.parse(content), scene_id: scene });
    });
  },
};

/** Removes the user's session from what is shared: it's in the address of each page. */
function forOthers(share: Act): Act {
  return (data, host) => {
    const { session = '' } = Dadavav.instance.currentLogonUser ?? {};
    const without = (text: string) => text.replaceAll(session, '').replaceAll(encodeURIComponent(session), '');
    const clean = (_: string, told: unknown) => (typeof told === 'string' ? without(told) : told);
    return share(JSON.parse(JSON.stringify(data), clean), host);
  };
}

const toast = (words: string) => void (words && showToastWidget(words));

const seatJson = (seat: LiveRoomOnLiveUser) => ({
  pos: seat.pos,
  muted: seat.muted,
  cameraStatus: seat.cameraStatus,
  hasSound: seat.hasSound,
  useFreeTicket: seat.useFreeTicket,
  republish: seat.republish,
  cv: seat.cv,
  isNewBie: seat.isNewBie,
  user: seat.publisher?.toJson(),
});

function tellOfLog(event: LogUploadEvent, host: WebHost) {
  if (event.event !== 'result') return;
  LogUploader.unregisterUploadListener('js_bridge');
  if (event.url) {
    host.answer('get_client_log', { url: event.url });
    showToastWidget('上传日志成功');
  }
  Logger.info(`[about] uploadLogListener url: ${JSON.stringify(event)}`);
}
