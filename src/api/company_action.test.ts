/*
 * Checks the companion call requests, above all which optional values reach the body and when no
 * request is made. Blank required texts and missing ids must give null; the other rows are posts
 * below one common address.
 */
import { CompanyActionOpType } from '#/model/call_room';
import { companyAction } from './company_action';
import { expectRequests } from './expect_requests';

const calls = 'POST /api/play/company';
/**
 * The rows below expect these two as `op_type` 2 and 4, the numbers that the server receives.
 */
const { CompanyActionCancel, CompanyActionAnswer } = CompanyActionOpType;

// Host 0 is sent, but an empty record id and a live id of two spaces are left out of the start
// request. An empty `pageTag` is kept all the same, because only a missing one is dropped there.
// The call rows use 1, 2 and 3 for caller, owner and receiver, so that swapped arguments would
// show: the owner is the second argument but the last of the four fixed fields in the body.
expectRequests({
  loggedIn: [
    [
      () =>
        companyAction.doStartCompanyCall(7, 'IM', {
          ...{ actionToken: 't', companyRecordId: 'c', liveRoomHostId: 0, liveRoomLiveId: 'l1', startWay: 'w' },
        }),
      `${calls}/start`,
      {
        ...{ company_uid: 7, source: 'IM', company_record_id: 'c', company_host: 0, live_id: 'l1' },
        ...{ action_token: 't', start_way: 'w' },
      },
    ],
    [
      () => companyAction.doStartCompanyCall(7, 'IM', { companyRecordId: '', liveRoomLiveId: '  ' }),
      `${calls}/start`,
      { company_uid: 7, source: 'IM' },
    ],
    [() => companyAction.doStartCompanyCall(7, ' '), null],
    [() => companyAction.doStartCompanyCall(undefined, 'IM'), null],
    [() => companyAction.doJoinCompanyCall('l1'), `${calls}/join`, { live_id: 'l1' }],
    [() => companyAction.doJoinCompanyCall(' '), null],
    [
      () => companyAction.doCompanyAction(CompanyActionCancel, 1, 2, 3),
      `${calls}/call`,
      { caller: 1, receiver: 3, op_type: 2, owner: 2 },
    ],
    [
      () => companyAction.doCompanyAction(CompanyActionAnswer, 1, 2, 3, { companyRecordId: 'c' }),
      `${calls}/call`,
      { caller: 1, receiver: 3, op_type: 4, owner: 2, company_record_id: 'c' },
    ],
    [() => companyAction.doCompanyAction(CompanyActionAnswer, 1, undefined, 3), null],
    [() => companyAction.doCheckCompanyRoomCalling(), `${calls}/calling`],
    [() => companyAction.doCheckHostInWhiteList(9), `${calls}/whitelist`, { check_uid: 9 }],
    [() => companyAction.doGetCompanyCallRecord(1), `${calls}/calls_list`, { page: 1, page_size: 20, position: 2 }],
    [
      () => companyAction.doGetCompanyCallRecord(2, { pageSize: 5, pageTag: '', position: 1 }),
      `${calls}/calls_list`,
      { page: 2, page_size: 5, page_tag: '', position: 1 },
    ],
    [() => companyAction.doGetCompanyCallHistoryUnread(), `${calls}/call/noread`],
    [() => companyAction.doGetCompanyCallPrivacySettings(), `${calls}/privacy_setting`, { op_type: 'query' }],
    [
      () => companyAction.doSetCompanyCallPrivacySetting(2),
      `${calls}/privacy_setting`,
      { op_type: 'set', select_index: 2 },
    ],
  ],
});
