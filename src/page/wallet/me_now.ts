import { userAction } from '#/api/user_action';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';

const CERTIFIED = 4;

/** The user as the server knows him now; `source` names who asks. Nothing where it doesn't tell. */
export async function meNow(source: string): Promise<UserInfo | undefined> {
  const { session } = Dadavav.instance.currentLogonUser ?? {};
  return session ? userAction.doGetCurrentUserInfo(session, source) : undefined;
}

/** His papers were seen. */
export const isCertified = ({ authStage }: UserInfo) => authStage === CERTIFIED;
