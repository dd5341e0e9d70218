import { at, bool, record, text } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('tesmar_faceverify');

/** What the server has signed for one check. */
interface Check {
  orderNo: string;
  version: string;
  nonce: string;
  sign: string;
  userId: string;
  appId: string;
  keyLicence: string;
  /** "idCard" compares the face with that of an identity card, which `faceId` names. */
  compareType: 'none' | 'idCard';
  faceId: string;
}

/** The server decides what it is worth. */
class FaceResult extends record({
  isSuccess: at('isSuccess', bool(false)),
  sign: text(''),
  liveRate: at('liveRate', text('')),
  similarity: text(''),
  userImageString: at('userImageString', text('')),
  orderNo: at('orderNo', text('')),
}) {}

/** Another firm's camera, which looks whether somebody is there, and who. */
export const TesmarFaceverify = {
  async openCloudFaceService(check: Check): Promise<FaceResult> {
    const owner = { userName: '', idType: '01', idNo: '' }; // the firm knows it by the check's order
    return FaceResult.fromJson(await channel.invoke('openCloudFaceService', { ...check, ...owner, mode: 1 }));
  },

  /** Whether an identity number can be one. */
  verifyId: (id: string) => channel.invoke<boolean>('verifyId', { id }),
};
