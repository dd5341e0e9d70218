import { reverseGeocodeAsync } from 'expo-location';
import type { Place } from '#/platform/device/location';

/** Under the keys of the app's location records, each a text. */
export type PlaceNames = Record<string, string>;

export async function placeNames(place: Place): Promise<PlaceNames> {
  const [found] = await reverseGeocodeAsync(place);
  const { country, isoCountryCode, region, city, district, street, streetNumber, name, formattedAddress } = found ?? {};
  const names = {
    country,
    countryCode: isoCountryCode,
    province: region,
    state: region,
    city: city ?? region, // the four large cities are provinces of their own
    district,
    street,
    number: streetNumber,
    POIName: name,
    locationString: formattedAddress,
  };
  return Object.fromEntries(Object.entries(names).filter((entry): entry is [string, string] => !!entry[1]));
}
