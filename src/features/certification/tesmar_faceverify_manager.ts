import { ApiResponse } from '#/api/api_common';
import { certificationAction, type Identity } from '#/api/certification_action';
import { loginAction } from '#/api/login_action';
import { repeated } from '#/api/request';
import { ReportErrorManager } from '#/api/upload_action';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { at, record, text } from '#/base/record';
import { settings } from '#/config/settings';
import { Act } from '#/control/act';
import { riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { PlatformError } from '#/platform/channel';
import { TesmarFaceverify } from '#/plugins/tesmar_faceverify/tesmar_faceverify';
import { attempt } from '#/utils/attempt';
import { showToastWidget } from '#/utils/toast/toast_util';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has read whether his face was certified. */
    refreshBindAttest: undefined;
  }
}

/** "WASH_WHITE" clears the account of a risk. */
export type AuthType = 'REAL_NAME_AUTH' | 'WASH_WHITE';

/** What the server signs for one check. */
class Ticket extends record({
  version: text(''),
  sign: text(''),
  orderNo: at('orderNo', text('')),
  nonceRandom: at('nonceRandom', text('')),
}) {}

/** The face on an identity card, as the firm that compares faces knows it. */
class FaceId extends record({ bizSeqNo: at('bizSeqNo', text('')), faceId: at('faceId', text('')) }) {}

const FAILED = '认证失败，请重试';
const NO_TICKET = '获取签名出错，请重试';
const NO_FACE = '获取faceId出错，请重试';
const NOT_TAKEN = '提交认证资料失败，请重试';
const NO_STATUS = '获取认证状态失败，请重试';

/** The state of whoever is known by name and face. */
const FULLY_CERTIFIED = 4;
/** The user turned back. */
const CANCELLED = '-1';
/** The server says so of an identity with which the caller has to deal. */
const FOR_THE_CALLER = 3712;

/** Certifies who is in front of the phone. The server signs each check and decides what came of it. */
export const TesMarFaceVerifyManager = {
  /** That he is real. He is told the outcome. */
  async beginFaceVerify() {
    await checking.run();
  },

  /**
   * That he is whom an identity card names. Never fails: gives the state of his certification, code 3712 for the caller
   * to deal with, or -1 where the user has been told why.
   */
  async beginFaceVerifyWithIDCard(name: string, idNo: string, authType: AuthType): Promise<ApiResponse> {
    try {
      return await certifyIdentity({ name, idNo, isWash: authType === 'WASH_WHITE' });
    } catch (error) {
      return new ApiResponse(-1, explain(error));
    }
  },

  /** Whether both can be those of somebody. If not, the user knows what is missing. */
  async verifyId(name: string | undefined, idNo: string | undefined): Promise<boolean> {
    if (name && idNo) return TesmarFaceverify.verifyId(idNo);
    showToastWidget(name ? '用户证件号不能为空' : '用户姓名不能为空');
    return false;
  },
};

/** From whichever page: one at a time. */
const checking = new Act(async () => {
  try {
    const signed = await reported('/new-certification/api-ticket', certificationAction.getFaceTicket());
    const ticket = Ticket.fromJson(granted(signed, NO_TICKET).json);
    const { orderNo } = await lookAtFace(ticket);
    const notice = repeated(() => certificationAction.noticeFace(orderNo));
    granted(await reported('/s-chat/notice-cert', notice), NOT_TAKEN);
    const verified = await certificationAction.verifyReality(ticket.orderNo);
    if (!verified.isUnknown) granted(verified, '获取认证资料失败，请重试'); // or his state tells what came of it
    const status = granted(await repeated(() => certificationAction.getReality(ticket.orderNo)), NO_STATUS);
    const reason = text('').read(status.data?.reality_reason ?? '');
    emiter.emit('refreshBindAttest');
    if (reason) showToastWidget(reason);
  } catch (error) {
    explain(error);
  }
});

async function certifyIdentity(identity: Identity): Promise<ApiResponse> {
  const { inRisk } = riskControlManager;
  const uid = Dadavav.instance.currentLogonUser?.id ?? 0;
  const signed = await certificationAction.signIdentity(identity);
  if (signed.errorCode === FOR_THE_CALLER) return signed;
  const ticket = Ticket.fromJson(granted(signed, NO_TICKET).data);
  const known = granted(await certificationAction.getFaceId(identity, ticket), NO_FACE);
  const { bizSeqNo, faceId } = FaceId.fromJson(known.data);
  if (!faceId) throw new Refusal(NO_FACE); // without it, any face would do
  const occurredTime = String(known.json.transactionTime ?? '');

  const face = await lookAtFace(ticket, faceId).catch((error) => {
    if (error instanceof PlatformError && error.code !== CANCELLED) {
      const failed = { orderNo: ticket.orderNo, bizSeqNo, occurredTime };
      void certificationAction.uploadComparison(identity, failed, { why: error.message || '未知原因，认证失败' });
    }
    throw error;
  });
  const { orderNo, liveRate, similarity } = face;
  const compared = { orderNo, bizSeqNo, occurredTime };
  const taken = await certificationAction.uploadComparison(identity, compared, { likeness: { liveRate, similarity } });
  if (!taken.isUnknown) granted(taken, NOT_TAKEN);

  if (inRisk?.level === 2) {
    granted(await repeated(() => certificationAction.wash(inRisk, ticket.orderNo)), NO_STATUS);
    riskControlManager.removeFromRisk(uid);
  }
  const state = granted(await repeated(() => loginAction.getAuthentication()), NO_STATUS);
  const isCertified = !taken.isUnknown || state.data?.auth_stage === FULLY_CERTIFIED;
  return isCertified ? state : granted(taken, NOT_TAKEN);
}

/** Where there is the face of an identity card, the two are compared. */
function lookAtFace({ orderNo, version, nonceRandom, sign }: Ticket, faceId = '') {
  const { appId, license } = settings.faceVerify;
  return TesmarFaceverify.openCloudFaceService({
    faceId,
    orderNo,
    appId,
    version,
    nonce: nonceRandom,
    userId: String(Dadavav.instance.currentLogonUser?.id),
    sign,
    keyLicence: license,
    compareType: faceId ? 'idCard' : 'none',
  });
}

/** A request that ends a check, with what the user is told. */
class Refusal extends Error {}

/** The answer, if it is a good one. The server's own words tell why it isn't; where it has none, others. */
function granted(answer: ApiResponse | null, otherwise: string): ApiResponse {
  if (answer?.errorCode === 0) return answer;
  throw new Refusal((answer && answer.errorCode > 0 && answer.errorMsg) || otherwise);
}

/** Says why a check has ended, and gives the words. */
function explain(error: unknown): string {
  Logger.error(`certification failed with ${error}`);
  const isTold = error instanceof Refusal || error instanceof PlatformError;
  const words = (isTold && error.message) || FAILED;
  showToastWidget(words);
  return words;
}

/** These failures are looked into. */
async function reported(path: string, coming: Promise<ApiResponse>): Promise<ApiResponse> {
  const answer = await coming;
  if (answer.errorCode === 0) return answer;
  const { cv, currentLogonUser } = Dadavav.instance;
  const about =
    `FaceVerify api ${path} failed, cv: ${cv},uid: ${currentLogonUser?.id},` +
    `errorCode: ${answer.errorCode},errorMsg: ${answer.errorMsg}`;
  Logger.error(about);
  void attempt('ReportErrorManager.reportError', () => ReportErrorManager.reportError(about));
  return answer;
}
