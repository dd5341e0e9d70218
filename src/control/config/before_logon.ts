import { at, every, field, int, map, nested, onOff, text } from '#/base/record';
import { UpdateCheckModel } from '#/model/app_store';
import { entry, on, onAtFirst, onUnlessOff, orKept, whenOn, whole } from './setting';

/** Each with "name" and "code", those in common use with "tagIndex" too. */
const regions = every(map(), []);
const filledTexts = field(
  (data) =>
    every(text(''), [])
      .read(data)
      .filter((item) => item.trim()),
  [],
);
const newestBuild = { versionUpdateCheckResultOnAppStart: whenOn('data', orKept(nested(() => UpdateCheckModel))) };
const updateType = { versionUpdateTypeOnAppStart: at('update_type', int(0)) };

/** Loaded before the login. A logout keeps it. */
export const beforeLogon = {
  login_is_huawei_ab: { loginIsHuaweiAb: on },
  /** Chooses the second version of the landing page. */
  login_index_ab: { loginIndexAb: onAtFirst },
  login_index_bg: { loginIndexBg: text(''), loginIndexBgOn: onAtFirst },
  login_index_protocol: { loginProtocolOn: on, loginProtocolDialogOn: at('dialog_onoff', onOff) },
  global_broadcast_config: { globalBroadcastConfig: entry((told) => told, {}) },
  beauty_enable: { beautyEnable: onAtFirst },
  zego_init_config: { zegoInitConfig: at('data', filledTexts) },
  country_code_set: {
    countryCodeOpen: on,
    countryCodeList: whenOn('country_code_list', regions),
    commonlyUsedList: whenOn('commonly_used_list', regions),
  },
  one_click_status: { oneClickStatus: onUnlessOff },
  /** How the tabs of the home page look. */
  bottom_tab_source: { bottomTabSource: whole },
  version_check_manual: newestBuild,
  version_check_manual_halvinost: newestBuild,
  force_update: updateType,
  force_update_halvinost: updateType,
};
