import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { trackRoomCompanyActionCallResp } from '#/control/track/track_calls';
import { Dadavav } from '#/model/dadavav';

export type CallAction = 'call' | 'cancel' | 'refuse' | 'answer';
/** The server's numbers. */
const NUMBERS: Record<CallAction, number> = { call: 1, cancel: 2, refuse: 3, answer: 4 };

/** The two users of a call. The owner is the woman. */
export interface CallParties {
  caller: number;
  owner: number;
  receiver: number;
  /** The server's id of the call; empty until it is known. */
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
