import { maidianApi } from '#/api/maidian';
import { announce } from '#/api/request';
import { nav } from '#/base/navigation';
import { type AgeRange, agesSoughtBy, agesText } from '#/components/answers/ages';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { prompt } from '#/features/room/prompt';
import { HOME } from '#/features/room/room_pages';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import {
  getIgnoreFilterLocation,
  getLastSelectAge,
  getLastSelectArea,
  setIgnoreFilterLocation,
  setLastSelectAge,
  setLastSelectArea,
} from '#/utils/prefs/login';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import { provinces as all } from '#/utils/provinces';
import { getProvince } from '#/utils/user_texts';
import { LocationUtil } from './location_util';
import { showSwitchLocationPop } from './switch_location_pop';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has chosen another age or area for the lists. */
    update_user_area_age: { friend_ages?: string; friend_locations?: string };
    set_condition_status_changed: undefined;
    'update-nearby-list': undefined;
    'quelvar-back-to-top-dynamic': undefined;
  }
}

export const EVERYWHERE = '全部';
/** The same as users' profiles and requests have it. */
const NO_LIMIT = '不限';
const UNKNOWN = '火星';

const provinces = new Map(Object.keys(all).map((name) => [getProvince(name), name]));

/** Whom the lists of people and rooms show: the partner's age and area, as chosen last or as the user's profile tells. */
export const SelectAgeAndAreaManager = {
  getSelectAge: () => getLastSelectAge() || `${agesText(agesSoughtBy(me()), ' - ')} 岁`,

  /** "26-35" */
  getRequestAgeParam: () => SelectAgeAndAreaManager.getSelectAge().replace(/周?岁.*|\s/g, ''),

  /** A province in short, or "全部". */
  getSelectArea(): string {
    const { friendLocations, location } = me();
    const area = getLastSelectArea() || getProvince(friendLocations || location);
    return [NO_LIMIT, UNKNOWN].includes(area) ? EVERYWHERE : area;
  },

  getRequestAreaParam: () => provinces.get(SelectAgeAndAreaManager.getSelectArea()) ?? NO_LIMIT,

  chooseAges: (ages: AgeRange) => tellChange(keepAges(ages)),

  /** An area that isn't `isNew` was only confirmed: that counts as a change if the user's profile has none yet. */
  chooseArea: (area: string, isNew: boolean) => tellChange(keepArea(area, isNew || !me().friendLocations)),

  /** Both, as far as they are new: the lists begin anew once. */
  choose: ({ ages, area }: { ages?: AgeRange; area?: string }) =>
    tellChange({ ...(ages && keepAges(ages)), ...(area && keepArea(area, true)) }),

  /**
   * Offers, once per start of the app, to look for people in the province where the user is now. Not if the user has
   * refused that province before, or lives there.
   * @param home the province of the user's profile, in short
   */
  switchChangeLocation(home: string) {
    const located = getProvince(LocationUtil.lastUpdatedLocation?.province);
    const area = chosenArea();
    const isNews = provinces.has(located) && ![getIgnoreFilterLocation(), area, home].includes(located);
    if (isAsked || !isNews || home === UNKNOWN || area === EVERYWHERE) return;
    isAsked = true;
    prompt(() => isAtList() && void offerProvince(located, area));
  },
};

let isAsked = false;

const isAtList = () => nav.current.name === HOME && PrivacyGlobalManager.instance.getCurrentTabPageName === 'nearby';

async function offerProvince(located: string, area: string) {
  const isWanted = await showSwitchLocationPop(located, area);
  if (isWanted === false) setIgnoreFilterLocation(located);
  if (!isWanted) return;
  setLastSelectArea(located);
  tellChange({ friend_locations: provinces.get(located) });
  announce('quelvar-back-to-top-dynamic');
}

const me = () => Dadavav.instance.currentLogonUser ?? new UserInfo();

function keepAges(ages: AgeRange) {
  const condition = `${agesText(ages)}岁`;
  setLastSelectAge(condition);
  maidianApi.upload('first_submit_filter', 'click', { filter_age: condition });
  return { friend_ages: condition };
}

function keepArea(area: string, isTold: boolean) {
  const province = provinces.get(area);
  setLastSelectArea(area);
  maidianApi.upload('first_submit_filter', 'click', { 'filter_area ': isTold ? (province ?? NO_LIMIT) : '' });
  return isTold ? { friend_locations: province ?? EVERYWHERE } : {};
}

function tellChange(change: { friend_ages?: string; friend_locations?: string }) {
  void setLastLogonUser(Dadavav.instance.currentLogonUser);
  announce('update_user_area_age', change);
  announce('set_condition_status_changed');
  announce('update-nearby-list');
}

/** Empty where the user has never chosen one. */
function chosenArea(): string {
  const area = getLastSelectArea() || getProvince(me().friendLocations);
  return area === NO_LIMIT ? EVERYWHERE : area === UNKNOWN ? '' : area;
}
