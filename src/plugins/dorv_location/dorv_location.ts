import { Logger } from '#/base/logger';
import { at, type Json, record, text } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('dorv_location');

/** The phone's location, with the names that the map service gives it. */
export class DorvLocationInfo extends record({
  longitude: text(),
  latitude: text(),
  city: text(),
  state: text(),
  countryCode: at('countryCode', text()),
  locationString: at('locationString', text()),
  country: text(),
  province: text(),
  district: text(),
  township: text(),
  neighborhood: text(),
  building: text(),
  citycode: text(),
  street: text(),
  number: text(),
  poiName: at('POIName', text()),
  aoiName: at('AOIName', text()),
}) {}

async function ask<T>(method: string): Promise<T> {
  const answer = await channel.invoke<T>(method);
  Logger.info(`DorvLocation ${method}: ${typeof answer === 'object' ? 'a place' : answer}`);
  return answer;
}

export const DorvLocation = {
  hasLocationPermission: () => ask<boolean>('hasLocationPermission'),
  requestLocationPermission: () => ask<boolean>('requestLocationPermission'),

  /** Undefined if the location can't be found. */
  async updateLocation(): Promise<DorvLocationInfo | undefined> {
    try {
      return DorvLocationInfo.fromJson(await ask<Json>('updateAMapLocation'));
    } catch (error) {
      Logger.info(`定位发生异常：${error}`);
    }
  },
};
