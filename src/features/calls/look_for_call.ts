import { companyAction } from '#/api/company_action';
import { registry } from '#/base/controller';
import { Logger } from '#/base/logger';
import { isMap } from '#/base/record';
import { isUserOnLive } from '#/features/room/pre_check';
import { UserInfo } from '#/model/user';
import { CompanyCall } from './call';
import { IncomingCall } from './incoming_call';

/** Somebody calls the user. Whoever is on a mic or in another call isn't disturbed. */
export function receiveCall(caller: UserInfo, companyRecordId: string, needVoice = true) {
  const isBusy = !!CompanyCall.current || isUserOnLive();
  Logger.info(`${caller.id} calls${isBusy ? ', and the user is busy' : ''}`);
  if (!isBusy) registry.put(new IncomingCall(caller, companyRecordId, needVoice));
}

/** A call may ring that the app hasn't heard of: it has just begun, or was busy. */
export async function lookForCall({ needVoice = true } = {}) {
  const answer = await companyAction.doCheckCompanyRoomCalling();
  const caller = answer.read(({ caller }) => (isMap(caller) ? UserInfo.fromJson(caller) : undefined));
  const id = answer.read(({ company_record_id }) => String(company_record_id ?? ''));
  if (caller?.id) receiveCall(caller, id ?? '', needVoice);
}
