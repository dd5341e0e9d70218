import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Women who are no matchmakers withdraw fixed amounts, up to a limit. */
export function isWomanWithoutRole(): boolean {
  const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
  return role === 0 && gender === Gender.female;
}
