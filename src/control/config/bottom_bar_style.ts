import { type Json, mapsIn } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { getBottomBarData, removeBottomBarData, saveBottomBarData } from '#/utils/prefs/login';
import { DorvZTConfigManager } from './remote_config';

/** Keys of the style, each with a list of maps from tab ids, "one" to "six", to addresses. The first that has the tab counts. */
type Pictures = 'normal_icon' | 'select_icon' | 'svga_icon';

/**
 * How the tabs of the home page look. For a festival, say, the configuration brings other pictures for some days. They
 * are stored, for starts at which the configuration comes late.
 */
export const BottomBarShowStyleManager = {
  /** When the home page starts: stores a new style, and removes one that has expired. */
  checkBottomBarData() {
    const { bottomTabSource: told } = DorvZTConfigManager.instance;
    const kept = getBottomBarData();
    const isOver =
      !told &&
      number(kept.exp_time) > 0 &&
      number(kept.exp_time) <= Dadavav.instance.getServerTimestampInMilliseconds();
    if (told?.normal_style === 1 || isOver) removeBottomBarData();
    else if (told?.normal_style != null && number(told.versionCode) > number(kept.versionCode)) saveBottomBarData(told);
  },

  // Addresses, empty where the app's own pictures are to be shown.
  normalUrlWithTabId: (tabId: string) => address('normal_icon', tabId),
  selectUrlWithTabId: (tabId: string) => address('select_icon', tabId),
  svgaUrlWithTabId: (tabId: string) => address('svga_icon', tabId),

  /** Whether the app's own pictures are shown. */
  get isNormalStyle(): boolean {
    const style = current();
    return !!style.normal_style || !listOf(style, 'normal_icon').length || !listOf(style, 'select_icon').length;
  },
};

function current(): Json {
  const { bottomTabSource } = DorvZTConfigManager.instance;
  if (bottomTabSource) return bottomTabSource;
  const kept = getBottomBarData();
  return number(kept.exp_time) > Dadavav.instance.getServerTimestampInMilliseconds() ? kept : {};
}

function address(kind: Pictures, tabId: string): string {
  if (BottomBarShowStyleManager.isNormalStyle) return '';
  const found = listOf(current(), kind).find((icons) => tabId in icons)?.[tabId];
  return typeof found === 'string' ? found : '';
}

const listOf = (style: Json, kind: Pictures) => mapsIn(style[kind]);
const number = (value: unknown) => (typeof value === 'number' ? value : 0);
