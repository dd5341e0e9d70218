import { Controller, registry } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';

/** The server's number for a certified face. */
const CERTIFIED = 3;

/** The state of the user's face check, as messages of the server tell it. */
class RealAuthController extends Controller {
  faceVerifyStatus = -1;

  get isCertified() {
    return this.faceVerifyStatus === CERTIFIED;
  }

  setFaceVerifyStatus(status: number) {
    this.faceVerifyStatus = status;
    this.update();
  }
}

/** The one of the logged-in user. It ends at logout. */
export const realAuth = () =>
  registry.put(new RealAuthController(), String(Dadavav.instance.currentLogonUser?.id ?? 0));
