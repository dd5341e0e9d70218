import { given, post, sid } from './request';

/** What the chat asks the server, beside the messages themselves. */
export const imAction = {
  /** The answer's "hide_user" has a number for each user id: 0 where the conversation is not hidden. */
  getMgetHideUsers: (uids: readonly number[]) => post('/api/user/message/mget_hide_user', { uid_l: uids }, { sid }),

  /** Shows a hidden conversation again. */
  removeHideUser: (uid: number) => post('/api/user/message/rem_hide_user', { t_uid: uid }, { sid }),

  /** Whether a video call may begin. `isReceiver`: 1 if the user is called, 0 if the user calls. */
  getUserCanGoCompanyRoomStatus: (other: number, isReceiver: number) =>
    post('/api/play/company/call/check', { other, is_receiver: isReceiver }),

  /** Reports a failure of the message service. True if the report has arrived. */
  upLoadRcError: async (type: number, code?: number): Promise<boolean> =>
    (await post('/api/report/upload_exception', { err_type: type, code: given(code) })).errorCode === 0,
};
