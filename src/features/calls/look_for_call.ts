import { companyAction } from '#/api/company_action';
import { registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { anew } from '#/base/shared';
import { untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { isUserOnLive } from '#/features/room/pre_check';
import { UserInfo } from '#/model/user';
import { CompanyCall } from './call';
import { callers, IncomingCall, ringsTooOften } from './incoming_call';

/**
 * Rings if somebody calls the user. Anybody's message can say so, and the app may have missed one: only the server knows.
 * However many say it, it is asked once at a time. Whoever is on a mic or in another call isn't disturbed.
 */
export const lookForCall = anew(async ({ needVoice = true }: { needVoice?: boolean } = {}) => {
  const call = await untilTold(thisLogin(), findCall);
  if (!call?.caller?.id) return;
  Logger.info(`${call.caller.id} calls${isBusy() ? ', and the user is busy' : ''}`);
  callers.add(call.caller.id);
  endFormerCall(call.caller);
  if (isBusy() || (needVoice && ringsTooOften(call.caller.id))) return;
  registry.put(new IncomingCall(call.caller, call.id, needVoice));
});

/** Nobody calls back who still is called: the phone hasn't heard that the user's own call is over. */
function endFormerCall(caller: UserInfo) {
  const { current } = CompanyCall;
  if (current?.isOwn && !current.isAnswered && current.user.id === caller.id) current.finish();
}

const isBusy = () => !!CompanyCall.current || isUserOnLive();

/** Without a caller where nobody calls; nothing where the server doesn't tell. */
async function findCall() {
  const answer = await companyAction.doCheckCompanyRoomCalling();
  if (answer.isUnknown) return;
  const caller = answer.read(({ caller }) => (isMap(caller) ? UserInfo.fromJson(caller) : undefined));
  return { caller, id: answer.readOr('', ({ company_record_id: id }) => String(id ?? '')) };
}
