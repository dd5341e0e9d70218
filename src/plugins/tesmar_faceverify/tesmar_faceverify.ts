import { at, bool, record, text } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('tesmar_faceverify');

/** One check, as the server has signed it. */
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

/** The server decides whether it is enough. */
class FaceResult extends record({
  isSuccess: at('isSuccess', bool(false)),
  sign: text(''),
  liveRate: at('liveRate', text('')),
  similarity: text(''),
  userImageString: at('userImageString', text('')),
  orderNo: at('orderNo', text('')),
}) {}

/** The vendor's face check, which films the user. */
export const TesmarFaceverify = {
  async openCloudFaceService(check: Check): Promise<FaceResult> {
    const owner = { userName: '', idType: '01', idNo: '' }; // the vendor knows the owner by `orderNo`
    return FaceResult.fromJson(await channel.invoke('openCloudFaceService', { ...check, ...owner, mode: 1 }));
  },

  /** Whether an identity number is well-formed. */
  verifyId: (id: string) => channel.invoke<boolean>('verifyId', { id }),
};
