import { filled, get, post, sid } from '#/api/request';

/** Withdrawing what was earned, and matchmakers with their apprentices. */
export const earningRequests = {
  /** The rules, a text each, for "gold" from activities or "coin" from gifts. */
  doGetWithdrawRule: (packetType: string) =>
    post<string[]>('/api/payment/withdraw_config', { sid, packet_type: filled(packetType) }),

  /** Whether the user may withdraw: status 1. */
  doGetBindInfo: () => get('/api/user/matchmaker/hn_apply_withdraw_check'),

  /** Signs the contract. */
  doVozAvevContract: () => post('/api/payment/vozAvev_contract', { sid }),
  doGetContractInfo: () => post('/api/payment/query_contract_info', { sid }),

  /** Succeeds for former matchmakers who are invited back. */
  doGetHnRecallTask: () => get('/api/user/activity/hn_recall/export', { sid }),

  doGetMasterApprenticeIsShow: () => get('/api/user/matchmaker/master_apprentice_tool/verify_show', { sid }),
  doGetMasterApprenticeTool: () => get('/api/user/matchmaker/master_apprentice_tool/dynamic_v1', { sid }),
  doGetApprenticeCount: () => post('/api/user/matchmaker/slave_unbind/query_total', { sid }),
};
