import { ztAction } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { loginAction } from '#/api/login_action';
import { announce } from '#/api/request';
import { Logger } from '#/base/logger';
import { permissionUtil } from '#/components/permission_util';
import { isProfitHidden } from '#/control/config/user_config_manager';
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
    /** The user's place is known: lists of people nearby change. */
    'reload-recommend-data': undefined;
    location_update_silentMode_success: undefined;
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

  /** Once on each phone, or by `force`. Returns whether the place is known. */
  async updateLocation(force = false): Promise<boolean> {
    if (!force && !getIsLocationPermissionUnknown()) return false;
    setIsLocationPermissionUnknown();
    tell('', '');
    const place = await LocationUtil.getLocation();
    if (!isKnown(place)) {
      void uploadPlace(); // the server looks at the network address
      return false;
    }
    keep(place);
    void uploadPlace(place);
    void ztAction.updateLogId();
    announce('reload-recommend-data');
    return true;
  },

  /** At the start of the app. Doesn't ask for the permission. */
  async requestLocationUpdateInSilentMode(): Promise<boolean> {
    try {
      const place = (await DorvLocation.hasLocationPermission()) ? await DorvLocation.updateLocation() : undefined;
      if (!isKnown(place)) return false;
      keep(place);
      announce('location_update_silentMode_success');
      return true;
    } catch (error) {
      Logger.error(`location failed with ${error}`);
      return false;
    }
  },

  /** Where the phone was at the last start, until its place is known. */
  loadLastUpdatedLocationCache() {
    const last = getCurrentUserLocationInfo();
    if (Fetcher.longitude || Fetcher.latitude || last.length !== 2) return;
    tell(...(last as [string, string]));
  },
};

/** The server takes it over as the home of a new user, whose record is then loaded again. */
export async function uploadPlace({ province = '', city = '', district = '' }: Partial<DorvLocationInfo> = {}) {
  await loginAction.uploadGeopos(province, city, district);
  const app = Dadavav.instance;
  if (app.currentLogonUser?.location === '') await app.doUpdateCurrentLoginUserInfo();
}

async function askForPermission(): Promise<boolean> {
  if (isProfitHidden()) return false;
  const isGranted = await permissionUtil.explain('location', () => DorvLocation.requestLocationPermission());
  Logger.info(isGranted ? '获取定位权限成功' : '未获取定位权限');
  return isGranted;
}

const isKnown = (place: DorvLocationInfo | undefined): place is Known => !!place?.longitude && !!place.latitude;

/** Each request tells the server these coordinates. */
function tell(longitude: string, latitude: string) {
  Object.assign(Fetcher, { longitude, latitude });
}

function keep(place: Known) {
  LocationUtil.lastUpdatedLocation = place;
  tell(place.longitude, place.latitude);
  setCurrentUserLocationInfo([place.longitude, place.latitude]);
}
