import { userAction } from '#/api/user_action';
import { CARD_CERTIFIED } from '#/features/certification/certificate';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';

/** Women who are no matchmakers withdraw fixed amounts, up to a limit. */
export function isWomanWithoutRole(): boolean {
  const { role, gender } = Dadavav.instance.currentLogonUser ?? {};
  return role === 0 && gender === Gender.female;
}

/** The user's current record from the server. `source`: the name of the page that asks. Nothing without an answer. */
export async function meNow(source: string): Promise<UserInfo | undefined> {
  const { session } = Dadavav.instance.currentLogonUser ?? {};
  return session ? userAction.doGetCurrentUserInfo(session, source) : undefined;
}

/** The user's real name is certified. */
export const isCertified = ({ authStage }: UserInfo) => authStage === CARD_CERTIFIED;
