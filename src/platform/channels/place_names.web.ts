import { settings } from '#/config/settings';
import type { Place } from '#/platform/device/location';
import type { PlaceNames } from './place_names';

/** A browser knows coordinates only. The stand-in server knows the large cities. */
export async function placeNames({ longitude, latitude }: Place): Promise<PlaceNames> {
  const answer = await fetch(`${settings.server}/sandbox/place?longitude=${longitude}&latitude=${latitude}`);
  return answer.json();
}
