import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import type { Risk } from '#/model/risk';
import { encrypt } from '#/utils/encrypt';
import { Fetcher } from './fetcher';
import { bit, get, ownId, post, sid } from './request';

/** Of whom a real name is certified. The firm that compares faces needs it in clear, the server doesn't. */
export interface Identity {
  name: string;
  idNo: string;
  /** The check clears the account of a risk. */
  isWash: boolean;
}

/** A comparison of a face with an identity card, as far as it has come. */
interface Comparison {
  orderNo: string;
  bizSeqNo: string;
  occurredTime: string;
}

const APP = { app_type: 'davo' };
const myId = () => Dadavav.instance.currentLogonUser?.id;
const certify = (path: string, query: Json, names = {}) =>
  Fetcher.apiCert.doGet(path, { queryParameters: { uid: myId(), ...query, ...APP }, ...names });

/** Certifies that the user's photos show a real person, and the user's identity. */
export const certificationAction = {
  // The real person: the ticket for the check of the face, and its result.
  getFaceTicket: () => certify('/new-certification/api-ticket', { cert_type: 1 }),
  noticeFace: (orderNo: string) =>
    certify('/s-chat/notice-cert', { orderNo }, { msgKey: 'error_msg', dataKey: 'result' }),
  verifyReality: (orderNo: string) => post('/api/user/profile/face/reality_verify', { order_no: orderNo }),
  getReality: (orderNo: string) => get('/api/user/profile/face/info', { order_no: orderNo }),

  // The identity.
  signIdentity: ({ idNo, isWash }: Identity) =>
    post('/api/user/profile/verify_check', {
      uid: ownId,
      sid,
      cert_no: encrypt.getRsa(idNo),
      ...APP,
      from_wash: bit(isWash),
    }),

  getFaceId: ({ name, idNo }: Identity, order: { orderNo: string; version: string; sign: string }) =>
    Fetcher.apiTencentVerify.doPost('/api/server/getfaceid', {
      data: {
        orderNo: order.orderNo,
        webankAppId: settings.faceVerify.appId,
        version: order.version,
        userId: String(myId()),
        sign: order.sign,
        name,
        idNo,
      },
      codeKey: 'code',
      msgKey: 'msg',
      dataKey: 'result',
    }),

  /** `likeness`: what the firm says of the faces; without it, `why` they could not be compared. */
  uploadComparison: (
    { name, idNo, isWash }: Identity,
    { orderNo, bizSeqNo, occurredTime }: Comparison,
    { likeness = {}, why = '' }: { likeness?: { liveRate?: string; similarity?: string }; why?: string },
  ) =>
    Fetcher.apiBase.doPost('/api/user/profile/upload_verify', {
      data: {
        uid: myId(),
        type: 1,
        bizSeqNo,
        orderNo,
        idNo: encrypt.getRsa(idNo),
        idType: '01',
        name,
        ...likeness,
        occurredTime,
        ...APP,
        default_msg: why,
        from_wash: bit(isWash),
      },
      msgKey: 'error_msg',
      dataKey: 'result',
    }),

  /** Has the server forget what it held against the user. */
  wash: ({ requestId, oType, uid, phone, source }: Risk, orderNo: string) =>
    post('/api/user/account/login/wash', {
      request_id: requestId,
      o_type: oType,
      uid,
      phone,
      source,
      order_no: orderNo,
    }),
};
