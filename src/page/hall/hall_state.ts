import type { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { datingAction } from '#/api/dating_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { TabController } from '#/components/tab/tab_controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { GiftResourcePreDownloadManager } from '#/control/resources/gift_pre_download';
import { trackHallChatTab, trackHallShow, trackRoomPage } from '#/control/track/track_hall';
import { untilAnswered, untilTold } from '#/control/until_told';
import { afterFirstView } from '#/features/start/first_view';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { getOpenRoomTipDays, getQuickStartTipDays, setOpenRoomTipDays, setQuickStartTipDays } from '#/utils/prefs/home';
import { dateText } from '#/utils/time_util';
import type { HallTab } from './hall_events';

/** Rooms for seven are looked for again after this time. */
const SEVEN_HOLDS = 60_000;
/** On so many days a tip is shown. */
const TIP_DAYS = 2;

/** What there is to choose from in the hall. */
export class LiveDatingState extends Controller {
  readonly titles = new TabController();
  tabs: readonly HallTab[] = isProfitHidden() ? [] : ['live'];
  /** The user leads rooms for play, or helps to. */
  hasQuickEntry = false;
  /** The user's own. */
  chatRoom?: RoomInfo;
  isTipShown = false;

  /** To be opened once it is there, unless the user has turned to another: the first tab, or one that was asked for. */
  #wanted?: HallTab = 'live';
  #sevenCheckedAt = -SEVEN_HOLDS;
  #hasSeven = false;

  override onInit() {
    this.listen('dating-back-to-top', () => this.tab && emiter.emit(`dating-back-to-top-${this.tab}`));
    this.listen('live_back_to_dating', () => trackHallShow(this.titles.index.value));
    this.listen('click_dating', () => this.#seen());
    this.listen('app_lifecycle_resumed', () => this.#seen());
    this.listen('return_hall', () => isHallOpen() && this.#seen());
    this.listen('get_seven_room_status', () => this.#lookForSeven());
    this.listen('get_my_chat_room_info', () => this.#findChatRoom());
    this.listen('config_global_privacy', () => this.update());
    this.listen('home_config_told', () => this.#chooseTabs()); // with a slow server only now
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

  /** The first one where there is none of this name. */
  open(tab: HallTab) {
    const place = this.tabs.indexOf(tab);
    this.titles.pages.current?.jumpTo(Math.max(0, place));
    if (place < 0) this.#wanted = tab;
  }

  /** There are other tabs now, and they are drawn. */
  tabsDrawn() {
    if (this.#wanted && this.tabs.includes(this.#wanted)) this.open(this.#wanted);
  }

  /** The user has turned to this page. */
  readonly turned = (page: number) => {
    this.#wanted = undefined;
    this.update();
    trackHallShow(page);
    if (this.tabs[page] === 'chat') trackHallChatTab();
    this.#seen(page);
  };

  hideTip() {
    this.isTipShown = false;
    this.update();
  }

  #seen(page = this.titles.index.value) {
    const tab = this.tabs[page];
    if (!tab) return;
    emiter.emit('auto_refresh_current_index', tab);
    trackRoomPage(tab);
  }

  async #lookForSeven() {
    if (this.#hasSeven || Date.now() - this.#sevenCheckedAt <= SEVEN_HOLDS) return;
    this.#sevenCheckedAt = Date.now();
    await untilTold(this, async () => {
      const { errorCode, roomList } = await datingAction.doGetSevenFriendList(0, 1);
      this.#hasSeven = roomList.length > 0;
      this.#chooseTabs(); // the others wait for no second answer
      return errorCode === 0 || undefined;
    });
  }

  /** Which there are depends on the configuration, and on whether rooms for seven run. */
  #chooseTabs() {
    const { isShowPrivateRoomList, showChatRoomSwitch } = DorvZTConfigManager.instance;
    const hidden = isProfitHidden();
    const open: Record<HallTab, boolean> = {
      live: !hidden,
      seven: this.#hasSeven,
      private: !hidden && isShowPrivateRoomList,
      chat: !hidden && showChatRoomSwitch,
    };
    this.tabs = (Object.keys(open) as HallTab[]).filter((tab) => open[tab]);
    this.update();
  }

  async #findPlayRooms() {
    const answer = await untilAnswered(this, auctionAction.doGetQuickEntryRoomList);
    if (!answer) return;
    this.hasQuickEntry = answer.read(({ owner, host }) => hasAny(owner) || hasAny(host)) ?? this.hasQuickEntry;
    report('party_room_list get list', answer);
    this.update();
  }

  async #findChatRoom() {
    const ask = () =>
      learn(this, datingAction.getMyRoomInfo(), (answer) => {
        answer.read((room) => {
          this.chatRoom = room.exist === true ? RoomInfo.fromJson(room) : undefined;
        });
      });
    const answer = await untilAnswered(this, ask);
    if (!answer) return;
    report('chat_room get info', answer);
    this.update();
  }

  #showTip() {
    const [days, keep] = isQuickStarter()
      ? [getQuickStartTipDays(), setQuickStartTipDays]
      : [getOpenRoomTipDays(), setOpenRoomTipDays];
    const today = dateText();
    if (days.length >= TIP_DAYS || days.includes(today)) return;
    this.isTipShown = keep([...days, today]);
  }
}

function report(what: string, answer: ApiResponse) {
  if (answer.errorCode === 0) return Logger.info(`${what} success`);
  Logger.info(`${what} fail with error: ${answer.errorMsg}`);
  toastFailure(answer);
}

const hasAny = (list: unknown) => Array.isArray(list) && list.length > 0;

const isHallOpen = () => PrivacyGlobalManager.instance.getCurrentTabPageName === 'live_dating';

/** Men who host no rooms may be led into one at once. */
export function isQuickStarter(): boolean {
  const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
  return role === 0 && gender === Gender.male;
}
