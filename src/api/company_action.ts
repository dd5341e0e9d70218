import type { CompanyActionOpType } from '#/model/call_room';
import { given, notBlank, post } from './request';

export interface CallOptions {
  actionToken?: string;
  companyRecordId?: string;
  /** The live room that the two come from. */
  liveRoomHostId?: number;
  liveRoomLiveId?: string;
  startWay?: string;
}

const isBlank = (text: string) => !text.trim();

/** Companion calls: two people who see each other, in a room of their own that is paid by the minute. */
export const companyAction = {
  /** Opens the room for the call. `source` tells where it began, "IM" in a chat. */
  doStartCompanyCall: async (uid: number | undefined, source: string, options: CallOptions = {}) =>
    uid == null || isBlank(source)
      ? null
      : post('/api/play/company/start', {
          company_uid: uid,
          source,
          company_record_id: notBlank(options.companyRecordId),
          company_host: given(options.liveRoomHostId),
          live_id: notBlank(options.liveRoomLiveId),
          action_token: notBlank(options.actionToken),
          start_way: notBlank(options.startWay),
        }),

  doJoinCompanyCall: async (liveId: string) =>
    isBlank(liveId) ? null : post('/api/play/company/join', { live_id: liveId }),

  /** Calling, answering and so on. The owner of a call is the woman. */
  doCompanyAction: async (
    action: CompanyActionOpType,
    caller: number | undefined,
    owner: number | undefined,
    receiver: number | undefined,
    { companyRecordId }: Pick<CallOptions, 'companyRecordId'> = {},
  ) =>
    caller == null || owner == null || receiver == null
      ? null
      : post('/api/play/company/call', {
          caller,
          receiver,
          op_type: action,
          owner,
          company_record_id: notBlank(companyRecordId),
        }),

  /** The call that rings for the user right now, if any. */
  doCheckCompanyRoomCalling: () => post('/api/play/company/calling', {}),

  /** Whether guests may go from this host's room to one of their own. */
  doCheckHostInWhiteList: (host: number) => post('/api/play/company/whitelist', { check_uid: host }),

  /** `pageTag`: of the page before. Position 1 is the list of conversations, 2 the page of past calls. */
  doGetCompanyCallRecord: (
    page: number,
    { pageSize = 20, pageTag, position = 2 }: { pageSize?: number; pageTag?: string; position?: 1 | 2 } = {},
  ) => post('/api/play/company/calls_list', { page, page_size: pageSize, page_tag: given(pageTag), position }),

  doGetCompanyCallHistoryUnread: () => post('/api/play/company/call/noread'),

  /** Who may call the user. */
  doGetCompanyCallPrivacySettings: () => post('/api/play/company/privacy_setting', { op_type: 'query' }),
  /** `choice`: counted from 1. */
  doSetCompanyCallPrivacySetting: (choice: number) =>
    post('/api/play/company/privacy_setting', { op_type: 'set', select_index: choice }),
};
