import { Dadavav } from './dadavav';

/** Waits for what is about the logged-in user. Nothing where he has logged out when it arrives. */
export async function forSameUser<T>(coming: Promise<T>): Promise<T | undefined> {
  const uid = Dadavav.instance.currentLogonUser?.id;
  const arrived = await coming;
  return uid === Dadavav.instance.currentLogonUser?.id ? arrived : undefined;
}
