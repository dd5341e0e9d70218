import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { CITIES_OF_THEIR_OWN, getProvince } from '#/utils/user_texts';

/**
 * The place shown for a person: the city. In cities that are provinces it is the district, if the user lives there,
 * too.
 */
export function placeOf({ location }: UserInfo): string {
  const [province = '', part] = location.split('·');
  if (part === undefined) return location;
  const isOwnCity = CITIES_OF_THEIR_OWN.includes(getProvince(location));
  const isHere = getProvince(Dadavav.instance.currentLogonUser?.location) === getProvince(location);
  return isOwnCity && !isHere ? province : part;
}
