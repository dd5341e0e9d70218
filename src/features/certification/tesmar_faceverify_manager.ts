import { ApiResponse } from '#/api/api_common';
import { certificationAction, type Identity } from '#/api/certification_action';
import { loginAction } from '#/api/login_action';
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
    /** A certification has ended. */
    refreshBindAttest: undefined;
  }
}

/** "WASH_WHITE" also clears the account of a risk. */
export type AuthType = 'REAL_NAME_AUTH' | 'WASH_WHITE';

/** The server's permit for one check. */
class Ticket extends record({
  version: text(''),
  sign: text(''),
  orderNo: at('orderNo', text('')),
  nonceRandom: at('nonceRandom', text('')),
}) {}

/** The numbers under which the vendor knows the face on an identity card. */
class FaceId extends record({ bizSeqNo: at('bizSeqNo', text('')), faceId: at('faceId', text('')) }) {}

const FAILED = '认证失败，请重试';
const NO_TICKET = '获取签名出错，请重试';
const NO_FACE = '获取faceId出错，请重试';
const NOT_TAKEN = '提交认证资料失败，请重试';
const NO_STATUS = '获取认证状态失败，请重试';

/** The user has cancelled the check. */
const CANCELLED = '-1';
/** The identity card is of the other gender. The caller handles this. */
const FOR_THE_CALLER = 3712;

/** Runs face checks. The server permits each one and decides its outcome. */
export const TesMarFaceVerifyManager = {
  /** Certifies that the user is a real person. Toasts tell the outcome. */
  async beginFaceVerify() {
    await checking.run();
  },

  /**
   * Certifies that the user is the owner of an identity card. Gives the new state, code 3712 for a card of the other gender,
   * or code -1 after a toast has told the reason.
   */
  async beginFaceVerifyWithIDCard(name: string, idNo: string, authType: AuthType): Promise<ApiResponse> {
    try {
      return await certifyIdentity({ name, idNo, isWash: authType === 'WASH_WHITE' });
    } catch (error) {
      return new ApiResponse(-1, explain(error));
    }
  },

  /** Whether the number can be one. A toast says if name or number is missing. */
  async verifyId(name: string | undefined, idNo: string | undefined): Promise<boolean> {
    if (name && idNo) return TesmarFaceverify.verifyId(idNo);
    showToastWidget(name ? '用户证件号不能为空' : '用户姓名不能为空');
    return false;
  },
};

/** One check at a time, whichever page starts it. */
const checking = new Act(async () => {
  try {
    const signed = await reported('/new-certification/api-ticket', certificationAction.getFaceTicket());
    const ticket = Ticket.fromJson(granted(signed, NO_TICKET).json);
    const { orderNo } = await lookAtFace(ticket);
    granted(await reported('/s-chat/notice-cert', certificationAction.noticeFace(orderNo)), NOT_TAKEN);
    granted(await certificationAction.verifyReality(ticket.orderNo), '获取认证资料失败，请重试');
    const status = granted(await certificationAction.getReality(ticket.orderNo), NO_STATUS);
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
  if (!faceId) throw new Refusal(NO_FACE); // without it, any face would pass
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
  const likeness = { liveRate, similarity };
  granted(await certificationAction.uploadComparison(identity, compared, { likeness }), NOT_TAKEN);

  if (inRisk?.level === 2) {
    granted(await certificationAction.wash(inRisk, ticket.orderNo), NO_STATUS);
    riskControlManager.removeFromRisk(uid);
  }
  return granted(await loginAction.getAuthentication(), NO_STATUS);
}

/** Films the user's face. With a `faceId`, it is compared with the one on the identity card. */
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

/** Ends a check. The message is shown to the user. */
class Refusal extends Error {}

/** Gives a successful answer back. Others end the check with the server's words, or with `otherwise`. */
function granted(answer: ApiResponse | null, otherwise: string): ApiResponse {
  if (answer?.errorCode === 0) return answer;
  throw new Refusal((answer && answer.errorCode > 0 && answer.errorMsg) || otherwise);
}

/** Shows why a check has ended, and gives the words back. */
function explain(error: unknown): string {
  Logger.error(`certification failed with ${error}`);
  const isTold = error instanceof Refusal || error instanceof PlatformError;
  const words = (isTold && error.message) || FAILED;
  showToastWidget(words);
  return words;
}

/** Reports failures of this request to the developers. */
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
