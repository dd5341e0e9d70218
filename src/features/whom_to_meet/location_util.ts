import { ztAction } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import { permissionUtil } from '#/components/permission_util';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { untilDone } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { DorvLocation, type DorvLocationInfo } from '#/plugins/dorv_location/dorv_location';
import {
  getCurrentUserLocationInfo,
  getIsLocationPermissionUnknown,
  setCurrentUserLocationInfo,
  setIsLocationPermissionUnknown,
} from '#/utils/prefs/login';

declare module '#/base/events' {
  interface AppEvents {
    /** It is known where the user is: lists of people nearby change. */
    'reload-recommend-data': undefined;
    location_update_silentMode_success: undefined;
    /** The user has just granted the location permission. */
    location_permission_granted: undefined;
  }
}

/** A place with coordinates. */
type Known = DorvLocationInfo & { longitude: string; latitude: string };

/** Where the user is. Every request tells it. */
export const LocationUtil = {
  lastUpdatedLocation: undefined as Known | undefined,

  getUserLocationPermission: () => DorvLocation.hasLocationPermission(),

  /** Asks for the permission where it is needed. Undefined if it is refused, or the phone can't tell. */
  async getLocation(): Promise<DorvLocationInfo | undefined> {
    try {
      if ((await DorvLocation.hasLocationPermission()) || (await askForPermission()))
        return await DorvLocation.updateLocation();
    } catch (error) {
      Logger.error(`location failed with ${error}`);
    }
  },

  /** At the first start of the home page on this phone, or when the user wants it: `force`. Tells whether it is known. */
  async updateLocation(force = false): Promise<boolean> {
    if (!force && !getIsLocationPermissionUnknown()) return false;
    setIsLocationPermissionUnknown();
    const place = await LocationUtil.getLocation();
    if (!isKnown(place)) {
      tell('', '');
      void uploadPlace(); // the server looks at the network address
      return false;
    }
    keep(place);
    void uploadPlace(place);
    void ztAction.updateLogId();
    announce('reload-recommend-data');
    return true;
  },

  /** Doesn't ask for the permission. Without it, the last known place is forgotten. */
  async requestLocationUpdateInSilentMode(): Promise<boolean> {
    try {
      if (!(await DorvLocation.hasLocationPermission())) {
        tell('', '');
        setCurrentUserLocationInfo([]);
        return false;
      }
      const place = await DorvLocation.updateLocation();
      if (!isKnown(place)) return false;
      keep(place);
      announce('location_update_silentMode_success');
      return true;
    } catch (error) {
      Logger.error(`location failed with ${error}`);
      return false;
    }
  },

  /** Where the phone was last, until it is known where it is. */
  loadLastUpdatedLocationCache() {
    const last = getCurrentUserLocationInfo();
    if (Fetcher.longitude || Fetcher.latitude || last.length !== 2) return;
    tell(...(last as [string, string]));
  },
};

/** What the server is to know. An older place isn't told again after a newer one. */
let latest: Partial<DorvLocationInfo> | undefined;

/** The server takes it over as the home of a new user, whose record is then loaded again. */
export async function uploadPlace(place: Partial<DorvLocationInfo> = {}) {
  latest = place;
  const { province = '', city = '', district = '' } = place;
  const tell = async () => !(await loginAction.uploadGeopos(province, city, district)).isUnknown;
  if (!(await untilDone(thisLogin(), async () => latest !== place || tell()))) return;
  const app = Dadavav.instance;
  if (app.currentLogonUser?.location === '') await app.doUpdateCurrentLoginUserInfo();
}

async function askForPermission(): Promise<boolean> {
  if (isProfitHidden()) return false;
  const isGranted = await permissionUtil.explain('location', () => DorvLocation.requestLocationPermission());
  Logger.info(isGranted ? '获取定位权限成功' : '未获取定位权限');
  if (isGranted) announce('location_permission_granted');
  return isGranted;
}

const isKnown = (place: DorvLocationInfo | undefined): place is Known => !!place?.longitude && !!place.latitude;

/** With each request from now on. */
function tell(longitude: string, latitude: string) {
  Object.assign(Fetcher, { longitude, latitude });
}

function keep(place: Known) {
  LocationUtil.lastUpdatedLocation = place;
  tell(place.longitude, place.latitude);
  setCurrentUserLocationInfo([place.longitude, place.latitude]);
}
