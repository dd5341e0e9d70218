import type { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { Controller } from '#/base/controller';
import { here, nav, whileHere } from '#/base/navigation';
import { isMap } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { untilDone } from '#/control/until_told';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { Certificate, idCardIn } from '#/features/certification/certificate';
import { realAuth } from '#/features/certification/real_auth_controller';
import { Dadavav } from '#/model/dadavav';
import { showToastWidget } from '#/utils/toast/toast_util';
import { startFaceCheck } from './start_face_check';

/** With this code the server tells the state of an identity card all the same. */
const REFUSED_WITH_STATE = 3603;
/** Of a face, as the server counts. */
enum Reality {
  unknown = -1,
  none,
  certified,
  checking,
}
/** Of an identity card. */
const [ASK_AGAIN, FULLY_CERTIFIED] = [1, 4];

/** Whether the user's face and his identity card are certified, and how he gets there. */
export class CertificationState extends Controller {
  readonly face = this.own(new Act(() => this.#certifyFace()));
  readonly identity = this.own(new Act(() => this.#certifyIdentity()));
  /** The server has answered, if only with a refusal. */
  isKnown = false;
  #authStage = 0;
  #reality: number = Reality.unknown;
  #asked = 0;

  override onInit() {
    maidianApi.upload('prove_show', 'visit');
    this.#learn();
    this.listen('refreshBindAttest', this.#learn);
  }

  get isFaceCertified() {
    return this.#reality === Reality.certified || realAuth().isCertified;
  }
  get isFaceBeingChecked() {
    return !this.isFaceCertified && this.#reality === Reality.checking;
  }
  get isIdentityCertified() {
    const isOpen = this.#authStage >= 0 && this.#authStage < FULLY_CERTIFIED;
    return !isOpen && (this.#authStage !== FULLY_CERTIFIED || this.isFaceCertified);
  }

  readonly #learn = () => void untilDone(this, () => this.#ask());

  /** What was asked for last counts: an earlier answer may come after it. False where none comes. */
  async #ask(): Promise<boolean> {
    const asked = ++this.#asked;
    const { faceVerifyStatus } = realAuth();
    const answer = await this.whileOpen(loginAction.getAuthentication());
    if (!answer) return true;
    if (asked !== this.#asked) return this.#reality !== Reality.unknown; // the later one may get lost
    if (answer.isUnknown) return false;
    this.isKnown = true;
    const { errorCode, json } = answer;
    const told = errorCode === REFUSED_WITH_STATE ? json.data : answer.data;
    if (errorCode === REFUSED_WITH_STATE || (errorCode === 0 && isMap(told)))
      this.#take(answer, told, faceVerifyStatus);
    else toastFailure(answer);
    this.update();
    return true;
  }

  /** `faceBefore`: as it was known when the question was asked. A message may have told since that the face has passed. */
  #take({ errorCode }: ApiResponse, told: unknown, faceBefore: number) {
    if (!isMap(told) || !Object.keys(told).length) return;
    const { authStage, reality = Reality.unknown } = Certificate.fromJson(told);
    this.#authStage = authStage ?? 0;
    if (errorCode !== 0) return;
    if (authStage === undefined) showToastWidget('查询认证状态为空');
    this.#reality = reality;
    const isNews = realAuth().faceVerifyStatus === faceBefore;
    if (reality === Reality.none && isNews) realAuth().setFaceVerifyStatus(0);
  }

  /** Whoever taps before the server has told waits for it, and hears where it doesn't. */
  async #isTold(): Promise<boolean> {
    const isTold = this.#reality !== Reality.unknown || (await this.#ask());
    if (!isTold) toastNoAnswer();
    return isTold;
  }

  async #certifyFace() {
    maidianApi.upload('real_atteste_click', 'click');
    const isHere = here();
    if (!(await this.#isTold()) || !isHere() || this.#reality !== Reality.none) return;
    const me = Dadavav.instance.currentLogonUser;
    if (me?.portraitCheck === 1) return startFaceCheck();
    if (me?.isAvatarInReview) return showToastWidget('头像审核中，审核通过之后才能认证');
    const isWilling = await showConfirmDialog({
      content: '你还没有上传自己的真实头像，审核通过之后才能认证',
      confirmText: '去上传',
      cancelText: '稍后上传',
    });
    if (isWilling) await showQuickUploadAvatar({ source: 'data_head_way' });
  }

  async #certifyIdentity() {
    const isHere = here();
    if (!this.isFaceCertified && !(await this.#isTold())) return;
    if (!this.isFaceCertified) return showToastWidget('请先通过基础认证后再来完成高级认证');
    if (this.#authStage === ASK_AGAIN) await this.#ask();
    if (!isHere() || this.#authStage === FULLY_CERTIFIED) return;
    const answer = await whileHere(loginAction.getAuthentication());
    if (!answer) return;
    const known = idCardIn(answer);
    if (known) void nav.push('/attest/idcard', { ...known, authType: 'REAL_NAME_AUTH' });
    else toastFailure(answer);
  }
}
