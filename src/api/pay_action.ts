import { get, sid } from './request';

/** The user's money. */
export const payAction = {
  doQueryUserBill: () => get<unknown[]>('/api/payment/query_user_bills', { sid, source_type: 1000 }),
  /** "gold" is the wallet of activities, "coin" that of earnings. */
  doPacketBill: (type: 'gold' | 'coin') => get('/api/payment/query_packet', { sid, packet_type: type }),
};
