import { Controller, registry } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';

/** The server's number for a face that has been certified. */
const CERTIFIED = 3;

/** What the server has told of the user's face since he logged in. */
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

/** That of the logged-in user. It ends with his login. */
export const realAuth = () =>
  registry.put(new RealAuthController(), String(Dadavav.instance.currentLogonUser?.id ?? 0));
