import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** For a woman who is no matchmaker there is a limit, and an amount for each time. */
export function isWomanWithoutRole(): boolean {
  const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
  return role === 0 && gender === Gender.female;
}
