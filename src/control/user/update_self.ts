import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { isMap, type Json } from '#/base/record';
import { updateRcUserInfo } from '#/control/sdk/sdk_adapter';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { setLastLogonUser } from '#/utils/prefs/logon_user';

/** Fields whose new values come from the server's answer. A new portrait waits in "audit_profile". */
const DECIDED = ['nick', 'age', 'portrait', 'default_portrait', 'audit_profile', 'face_info', 'personality_tag'];

/** A copy of the logged-in user's record, for editors. `updateSelf` saves the changes. */
export const copyOfSelf = () => UserInfo.fromJson(JSON.parse(JSON.stringify(Dadavav.instance.currentLogonUser ?? {})));

/**
 * Changes fields of the logged-in user, by the server's keys: on the server, and then in the app's own record. `known` are
 * fields that this record holds in another form than they were sent.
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
  const user = Dadavav.instance.changeUser((record) => {
    record.takeOver(Object.fromEntries(accepted));
    Object.assign(record, known);
    answer.read(({ user: told }) => {
      if (isMap(told))
        record.takeOver(Object.fromEntries(Object.entries(told).filter(([key]) => DECIDED.includes(key))));
    });
  });
  if (!user) return answer;
  void setLastLogonUser(user);
  void updateRcUserInfo(user);
  emiter.emit('current_user_info.update', user);
  return answer;
}
