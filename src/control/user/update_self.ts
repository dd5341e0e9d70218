import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { isMap, type Json } from '#/base/record';
import { updateRcUserInfo } from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { setLastLogonUser } from '#/utils/prefs/logon_user';

/** What the server decides, whatever it was told. A new portrait waits in the "audit_profile". */
const DECIDED = ['nick', 'age', 'portrait', 'default_portrait', 'audit_profile', 'face_info', 'personality_tag'];

/** The logged-in user on a paper of his own, where he can be changed until `updateSelf` takes that. */
export const copyOfSelf = () => UserInfo.fromJson(JSON.parse(JSON.stringify(Dadavav.instance.currentLogonUser ?? {})));

/**
 * Tells the server something new about the logged-in user, by its own keys. Once it has accepted that, the app knows it,
 * too; whatever else has come in about him meanwhile stays. `known` is what his record holds in another form than was sent.
 *
 *   const answer = await updateSelf({ height: 170 });
 *   if (answer.errorCode !== 0) return toastFailure(answer);
 */
export async function updateSelf(fields: Json, known: Partial<UserInfo> = {}): Promise<ApiResponse> {
  const me = Dadavav.instance.currentLogonUser;
  if (!me) return new ApiResponse(-1);
  const answer = await userAction.doUpdate(me.id, fields);
  if (answer.errorCode !== 0) return answer;
  if (!answer.data) return new ApiResponse(-1, answer.errorMsg);
  const accepted = Object.entries(fields).filter(([key]) => !DECIDED.includes(key));
  const user = Dadavav.instance.changeUser((user) => {
    user.takeOver(Object.fromEntries(accepted));
    Object.assign(user, known);
    answer.read(({ user: told }) => {
      if (isMap(told)) user.takeOver(Object.fromEntries(Object.entries(told).filter(([key]) => DECIDED.includes(key))));
    });
  });
  if (!user) return answer;
  void setLastLogonUser(user);
  void updateRcUserInfo(user);
  emiter.emit('current_user_info.update', user);
  return answer;
}
