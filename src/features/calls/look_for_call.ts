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
import { callers, IncomingCall } from './incoming_call';

/**
 * Rings if somebody calls the user. A message can claim that, and the app may have missed one, so the server is asked, once
 * at a time. Doesn't ring while the user is on a mic or in another call.
 */
export const lookForCall = anew(async ({ needVoice = true }: { needVoice?: boolean } = {}) => {
  const call = await untilTold(thisLogin(), findCall);
  if (!call?.caller?.id) return;
  Logger.info(`${call.caller.id} calls${isBusy() ? ', and the user is busy' : ''}`);
  callers.add(call.caller.id);
  endFormerCall(call.caller);
  if (isBusy()) return;
  registry.put(new IncomingCall(call.caller, call.id, needVoice));
});

/** Ends the user's own call to this caller: the server doesn't know it any more. */
function endFormerCall(caller: UserInfo) {
  const { current } = CompanyCall;
  if (current?.isOwn && !current.isAnswered && current.user.id === caller.id) current.finish();
}

const isBusy = () => !!CompanyCall.current || isUserOnLive();

/** Without `caller` if nobody calls; undefined if the server doesn't answer. */
async function findCall() {
  const answer = await companyAction.doCheckCompanyRoomCalling();
  if (answer.isUnknown) return;
  const caller = answer.read(({ caller }) => (isMap(caller) ? UserInfo.fromJson(caller) : undefined));
  return { caller, id: answer.readOr('', ({ company_record_id: id }) => String(id ?? '')) };
}
