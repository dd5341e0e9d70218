import { companyAction } from '#/api/company_action';
import { registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { untilTold } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { isUserOnLive } from '#/features/room/pre_check';
import { UserInfo } from '#/model/user';
import { CompanyCall } from './call';
import { IncomingCall } from './incoming_call';

/**
 * The ids of users who have called this one. Only their calls can be missed: the server also reports a timeout of
 * the user's own call.
 */
export const callers = new Set<number>();

/** Rings, unless the user is on a mic or in another call. */
export function receiveCall(caller: UserInfo, companyRecordId: string, needVoice = true) {
  callers.add(caller.id);
  const isBusy = !!CompanyCall.current || isUserOnLive();
  Logger.info(`${caller.id} calls${isBusy ? ', and the user is busy' : ''}`);
  if (!isBusy) registry.put(new IncomingCall(caller, companyRecordId, needVoice));
}

/** Asks the server for a call to the user, whose message the app may have missed. */
export async function lookForCall({ needVoice = true } = {}) {
  const call = await untilTold(thisLogin(), findCall);
  if (call?.caller?.id) receiveCall(call.caller, call.id, needVoice);
}

/** `caller` is undefined if there is no call, the result if the server doesn't answer. */
async function findCall() {
  const answer = await companyAction.doCheckCompanyRoomCalling();
  if (answer.isUnknown) return;
  const caller = answer.read(({ caller: json }) => (isMap(json) ? UserInfo.fromJson(json) : undefined));
  return { caller, id: answer.readOr('', ({ company_record_id: id }) => String(id ?? '')) };
}
