import { provideMethods } from '#/platform/channel';
import { currentPlace } from '#/platform/device/location';
import { permissions } from '#/platform/device/permissions';
import { placeNames } from './place_names';

provideMethods('dorv_location', () => ({
  hasLocationPermission: async () => (await permissions.status('location')) === 'granted',
  requestLocationPermission: async () => (await permissions.request('location'))[0] === 'granted',
  async updateAMapLocation() {
    const place = await currentPlace();
    const names = await placeNames(place).catch(() => ({})); // the coordinates are what counts
    return { ...names, longitude: String(place.longitude), latitude: String(place.latitude) };
  },
}));
