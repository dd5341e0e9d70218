import type { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { datingAction } from '#/api/dating_action';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { TabController } from '#/components/tab/tab_controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { GiftResourcePreDownloadManager } from '#/control/resources/gift_pre_download';
import { trackHallChatTab, trackHallShow, trackRoomPage } from '#/control/track/track_hall';
import { afterFirstView } from '#/features/start/first_view';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { getOpenRoomTipDays, getQuickStartTipDays, setOpenRoomTipDays, setQuickStartTipDays } from '#/utils/prefs/home';
import { dateText } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { HallTab } from './hall_events';

/** Milliseconds until rooms for seven are looked for again. */
const SEVEN_HOLDS = 60_000;
/** The tip is shown on this many days. */
const TIP_DAYS = 2;

/** The hall's tabs, and what its head offers. */
export class LiveDatingState extends Controller {
  readonly titles = new TabController();
  tabs: readonly HallTab[] = isProfitHidden() ? [] : ['live'];
  /** The user owns or hosts party rooms. */
  hasQuickEntry = false;
  /** The user's own chat room. */
  chatRoom?: RoomInfo;
  isTipShown = false;

  /** The tab to open once it exists: the first one, or that of a link. Dropped when the user turns to another tab. */
  #wanted?: HallTab = 'live';
  #sevenCheckedAt = 0;
  #hasSeven = false;

  override onInit() {
    this.listen('dating-back-to-top', () => this.tab && emiter.emit(`dating-back-to-top-${this.tab}`));
    this.listen('live_back_to_dating', () => trackHallShow(this.titles.index.value));
    this.listen('click_dating', () => this.#onTabSeen());
    this.listen('app_lifecycle_resumed', () => this.#onTabSeen());
    this.listen('return_hall', () => isHallOpen() && this.#onTabSeen());
    this.listen('get_seven_room_status', () => this.#lookForSeven());
    this.listen('get_my_chat_room_info', () => this.#findChatRoom());
    this.listen('config_global_privacy', () => this.update());
    this.listen('home_config_told', () => this.#chooseTabs()); // comes late from a slow server
    this.listen('jump_to_index_page_universal_secondary', ({ primary_tab, secondary_tab }) => {
      if (primary_tab === 'live_dating') this.open(secondary_tab as HallTab);
    });
    void this.#lookForSeven();
    void afterFirstView().then(() => {
      if (this.closed) return;
      void this.#findChatRoom();
      void this.#findPlayRooms();
      void GiftResourcePreDownloadManager.preDownloadGiftResource();
    });
    this.#showTip();
    trackHallShow(0);
  }

  get tab(): HallTab | undefined {
    return this.tabs[this.titles.index.value];
  }

  /** Without a tab of this name, opens the first one. */
  open(tab: HallTab) {
    const place = this.tabs.indexOf(tab);
    this.titles.pages.current?.jumpTo(Math.max(0, place));
    if (place < 0) this.#wanted = tab;
  }

  /** To be called when new tabs have been drawn. */
  openWanted() {
    if (this.#wanted && this.tabs.includes(this.#wanted)) this.open(this.#wanted);
  }

  /** The user has turned to this page. */
  readonly turned = (page: number) => {
    this.#wanted = undefined;
    this.update();
    trackHallShow(page);
    if (this.tabs[page] === 'chat') trackHallChatTab();
    this.#onTabSeen(page);
  };

  hideTip() {
    this.isTipShown = false;
    this.update();
  }

  #onTabSeen(page = this.titles.index.value) {
    const tab = this.tabs[page];
    if (!tab) return;
    emiter.emit('auto_refresh_current_index', tab);
    trackRoomPage(tab);
  }

  async #lookForSeven() {
    if (this.#hasSeven || Date.now() - this.#sevenCheckedAt <= SEVEN_HOLDS) return;
    this.#sevenCheckedAt = Date.now();
    const { roomList } = await datingAction.doGetSevenFriendList(0, 1);
    this.#hasSeven = roomList.length > 0;
    this.#chooseTabs();
  }

  #chooseTabs() {
    const { isShowPrivateRoomList, showChatRoomSwitch } = DorvZTConfigManager.instance;
    const hidden = isProfitHidden();
    const isOffered: Record<HallTab, boolean> = {
      live: !hidden,
      seven: this.#hasSeven,
      private: !hidden && isShowPrivateRoomList,
      chat: !hidden && showChatRoomSwitch,
    };
    this.tabs = (Object.keys(isOffered) as HallTab[]).filter((tab) => isOffered[tab]);
    this.update();
  }

  async #findPlayRooms() {
    const answer = await auctionAction.doGetQuickEntryRoomList();
    answer.read(({ owner, host }) => {
      this.hasQuickEntry = hasAny(owner) || hasAny(host);
    });
    report('party_room_list get list', answer);
    this.update();
  }

  async #findChatRoom() {
    const answer = await datingAction.getMyRoomInfo();
    answer.read((room) => {
      this.chatRoom = room.exist === true ? RoomInfo.fromJson(room) : undefined;
    });
    report('chat_room get info', answer);
    this.update();
  }

  #showTip() {
    const [days, store] = isQuickStarter()
      ? [getQuickStartTipDays(), setQuickStartTipDays]
      : [getOpenRoomTipDays(), setOpenRoomTipDays];
    const today = dateText();
    if (days.length >= TIP_DAYS || days.includes(today)) return;
    this.isTipShown = store([...days, today]);
  }
}

function report(what: string, { errorCode, errorMsg }: ApiResponse) {
  if (errorCode === 0) return Logger.info(`${what} success`);
  Logger.info(`${what} fail with error: ${errorMsg}`);
  if (errorMsg) showToastWidget(errorMsg);
}

const hasAny = (list: unknown) => Array.isArray(list) && list.length > 0;

const isHallOpen = () => PrivacyGlobalManager.instance.getCurrentTabPageName === 'live_dating';

/** Men without a role have a quick start into a room; all others may open one. */
export function isQuickStarter(): boolean {
  const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
  return role === 0 && gender === Gender.male;
}
