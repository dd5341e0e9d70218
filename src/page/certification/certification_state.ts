import { loginAction } from '#/api/login_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { isMap } from '#/base/record';
import { Act } from '#/control/act';
import { CARD_CERTIFIED, Certificate } from '#/features/certification/certificate';
import { certifyFace } from '#/features/certification/certify_face';
import { realAuth } from '#/features/certification/real_auth_controller';
import { showToastWidget } from '#/utils/toast/toast_util';
import { openIdCardForm } from './open_id_card_form';

/** A refusal that has the state of the identity card in its data. */
const REFUSED_WITH_STATE = 3603;
/** The server's numbers for the state of a face. */
enum Reality {
  unknown = -1,
  none,
  certified,
  checking,
}
/** The stage of an identity card that may be certified by now: a tap asks the server again. */
const ASK_AGAIN = 1;

/** Whether the user's face and identity card are certified, and the ways to have that done. */
export class CertificationState extends Controller {
  readonly face = this.own(new Act(() => this.#certifyFace()));
  readonly identity = this.own(new Act(() => this.#certifyIdentity()));
  #authStage = 0;
  #reality: number = Reality.unknown;

  override onInit() {
    maidianApi.upload('prove_show', 'visit');
    void this.#load();
    this.listen('refreshBindAttest', () => void this.#load());
  }

  get isFaceCertified() {
    return this.#reality === Reality.certified || realAuth().isCertified;
  }
  get isFaceBeingChecked() {
    return !this.isFaceCertified && this.#reality === Reality.checking;
  }
  get isIdentityCertified() {
    if (this.#authStage === CARD_CERTIFIED) return this.isFaceCertified;
    return this.#authStage < 0 || this.#authStage > CARD_CERTIFIED; // stages other than 0 to 4 ask for nothing
  }

  async #load() {
    const answer = await this.whileOpen(loginAction.getAuthentication());
    if (!answer) return;
    const { errorCode, json } = answer;
    const told = answer.read((data) => Certificate.fromJson(data));
    if (told) this.#take(told);
    else if (errorCode !== REFUSED_WITH_STATE) toastFailure(answer);
    else if (isMap(json.data)) this.#authStage = Certificate.fromJson(json.data).authStage ?? this.#authStage;
    this.update();
  }

  #take({ authStage, reality = Reality.unknown }: Certificate) {
    if (authStage === undefined) showToastWidget('查询认证状态为空');
    this.#authStage = authStage ?? 0;
    this.#reality = reality;
    if (reality === Reality.none) realAuth().setFaceVerifyStatus(0);
  }

  async #certifyFace() {
    maidianApi.upload('real_atteste_click', 'click');
    if (this.#reality === Reality.unknown) await this.#load();
    if (this.closed || this.#reality !== Reality.none) return;
    await certifyFace();
  }

  async #certifyIdentity() {
    if (!this.isFaceCertified) return showToastWidget('请先通过基础认证后再来完成高级认证');
    if (this.#authStage === ASK_AGAIN) await this.#load();
    if (!this.isIdentityCertified) await openIdCardForm();
  }
}
