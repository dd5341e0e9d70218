import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { CITIES_OF_THEIR_OWN, getProvince } from '#/utils/user_texts';

/** A person's city. In 北京, 天津, 上海 and 重庆 it is the district for users who live in the same city. */
export function placeOf({ location }: UserInfo): string {
  const [province = '', part] = location.split('·');
  if (part === undefined) return location;
  const isOwnCity = CITIES_OF_THEIR_OWN.includes(getProvince(location));
  const isHere = getProvince(Dadavav.instance.currentLogonUser?.location) === getProvince(location);
  return isOwnCity && !isHere ? province : part;
}
