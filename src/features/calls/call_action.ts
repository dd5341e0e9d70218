import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { trackRoomCompanyActionCallResp } from '#/control/track/track_calls';
import { Dadavav } from '#/model/dadavav';

export type CallAction = 'call' | 'cancel' | 'refuse' | 'answer';
/** As the server counts them. */
const NUMBERS: Record<CallAction, number> = { call: 1, cancel: 2, refuse: 3, answer: 4 };

/** Who calls whom. The owner is the woman. */
export interface CallParties {
  caller: number;
  owner: number;
  receiver: number;
  /** By which the server knows the call; empty before. */
  companyRecordId: string;
}

/** Tells the server what one of the two does about their call. */
export async function doCallAction(what: CallAction, parties: CallParties): Promise<ApiResponse> {
  const { caller, owner, receiver, companyRecordId } = parties;
  const action = NUMBERS[what];
  const answer = await companyAction.doCompanyAction(action, caller, owner, receiver, { companyRecordId });
  trackRoomCompanyActionCallResp({
    action_user_id: Dadavav.instance.currentLogonUser?.id,
    action_type: action,
    room_id: '',
    live_id: '',
    owner_id: '',
    company_record_id: companyRecordId,
    resp_code: answer?.errorCode ?? -1,
  });
  return answer ?? new ApiResponse(-1);
}
