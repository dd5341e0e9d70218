import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { emiter } from '#/base/events';
import { TabController } from '#/components/tab/tab_controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { type QuelvarTab, QuelvarUtil } from '#/control/nearby_tabs';
import { trackBlindDatesOffered, trackCurrentFirstSwitchTab } from '#/control/track/track_pages';
import { showCustomLocationGuideDialogPop } from '#/features/whom_to_meet/location_guide';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { areNearbyOld } from '#/utils/prefs/home';
import { getQuelVarTabIndex, setQuelVarTabIndex } from '#/utils/prefs/login';
import './nearby_events';

const TO_TOP = { nearby: 'quelvar-back-to-top-nearby', dynamic: 'quelvar-back-to-top-dynamic' } as const;

/** Which list of the tab is open, also after a restart, and whether the user is hidden from people nearby. */
export class QuelvarState extends Controller {
  tabs = decideTabs();
  titles = new TabController(this.#start());
  isVisible = isSeen();

  override onInit() {
    this.listen('nearby-back-to-top', () => this.#toTop());
    this.listen('back_to_nearby_page', () => {
      maidianApi.upload('first_show', 'visit');
      trackCurrentFirstSwitchTab();
    });
    this.listen('select_dynamic_tab', () => this.tabs.includes('dynamic') && this.#open('dynamic'));
    this.listen('jump_to_index_page_universal_secondary', ({ primary_tab, secondary_tab }) => {
      if (primary_tab === 'nearby') this.#open(secondary_tab);
    });
    this.listen('home_config_told', () => this.#chooseTabs()); // it decides which lists there are
    this.listen('config_global_privacy', () => {
      this.isVisible = isSeen();
      this.update();
    });
    maidianApi.upload('first_show', 'visit');
  }

  get tab(): QuelvarTab | undefined {
    return this.tabs[this.titles.index.value];
  }

  /** The user has swiped or jumped to this list. */
  readonly turned = (page: number) => {
    const tab = this.tabs[page];
    if (tab !== 'nearby') trackBlindDatesOffered();
    setQuelVarTabIndex(page);
    trackCurrentFirstSwitchTab();
    this.update();
    if (tab === 'dynamic') void showCustomLocationGuideDialogPop();
    if (areNearbyOld()) this.#toTop(tab);
  };

  /** The list to begin with, of those that there are now. */
  #start() {
    const { homeFemaleSelectNearIndex } = DorvZTConfigManager.instance;
    const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
    const wanted = homeFemaleSelectNearIndex && isWoman ? 1 : getQuelVarTabIndex();
    return Math.max(0, Math.min(wanted, this.tabs.length - 1));
  }

  #chooseTabs() {
    const before = this.tabs.join();
    this.tabs = decideTabs();
    if (this.tabs.join() === before) return;
    this.titles = new TabController(this.#start());
    this.update();
  }

  #open(tab: unknown) {
    const page = Math.max(0, this.tabs.indexOf(tab as QuelvarTab));
    this.titles.pages.current?.jumpTo(page);
  }

  #toTop(tab = this.tab) {
    if (tab) emiter.emit(TO_TOP[tab]);
  }
}

const isSeen = () => PrivacyGlobalManager.instance.privacyState === 'open';

function decideTabs() {
  QuelvarUtil.notifyChanged();
  return QuelvarUtil.TAB_PAGES;
}
