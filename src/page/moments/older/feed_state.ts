import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { type AppEvents, emiter } from '#/base/events';
import { TabController } from '#/components/tab/tab_controller';
import { QuelvarUtil } from '#/control/nearby_tabs';
import { trackBlindDatesOffered, trackCurrentFirstSwitchTab } from '#/control/track/track_pages';
import { areNearbyOld, checkDayFirstShowAdvancedFilter, saveDayFirstShowAdvancedFilter } from '#/utils/prefs/home';
import { getQuelVarTabIndex, setQuelVarTabIndex } from '#/utils/prefs/login';

declare module '#/base/events' {
  interface AppEvents {
    'quelvar-back-to-top-acquaintance': undefined;
  }
}

/** The events that scroll the recommended moments and those of known people to their top. */
const TO_TOP = ['quelvar-back-to-top-dynamic', 'quelvar-back-to-top-acquaintance'] satisfies (keyof AppEvents)[];

/**
 * Which of the two lists is open. It is remembered for the next start. The lists have no keys of their own: links and the
 * statistics use those of the nearby tab, the first for the first list.
 */
export class FeedState extends Controller {
  readonly titles = new TabController(Math.min(getQuelVarTabIndex(), TO_TOP.length - 1));

  override onInit() {
    const { value: start } = this.titles.index;
    if (start > 0) this.turned(start);
    if (checkDayFirstShowAdvancedFilter()) saveDayFirstShowAdvancedFilter(); // uses up a tip that this design doesn't show
    this.listen('nearby-back-to-top', () => {
      const toTop = TO_TOP[this.titles.index.value];
      if (toTop) emiter.emit(toTop);
    });
    this.listen('back_to_nearby_page', () => {
      maidianApi.upload('first_show', 'visit');
      trackCurrentFirstSwitchTab();
    });
    this.listen('select_dynamic_tab', () => this.#open('dynamic'));
    this.listen('jump_to_index_page_universal_secondary', ({ primary_tab, secondary_tab }) => {
      if (String(primary_tab) === 'dynamic') this.#open(secondary_tab);
    });
    maidianApi.upload('first_show', 'visit');
  }

  readonly turned = (index: number) => {
    if (QuelvarUtil.TAB_PAGES[index] !== 'nearby') trackBlindDatesOffered();
    setQuelVarTabIndex(index);
    trackCurrentFirstSwitchTab();
    if (areNearbyOld()) emiter.emit('nearby-back-to-top');
  };

  /** An unknown key opens the first list. */
  #open(key: unknown) {
    const keys: readonly unknown[] = QuelvarUtil.TAB_PAGES;
    this.titles.animateTo(Math.max(0, keys.indexOf(key)));
  }
}
