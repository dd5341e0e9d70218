import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { getFaceDetectionFailureCount, setFaceDetectionFailureCount } from '#/utils/prefs/login';
import { type ConfigEntry, ztAction } from './dorv_zt_action';
import { maidianApi } from './maidian';
import { ownId, post, required } from './request';

const KEY = 'face_detection';
const OFF: ConfigEntry = { enable: 0 };
const FAILURES = 2;

export interface FaceDetection {
  /** The picture may become the user's portrait. */
  detectionResult: boolean;
  /** As it was recognised, -1 where it wasn't. */
  aiGender: number;
}

/** Looks for a face in a new portrait. Who fails several times in a row is let through. */
export class FaceDetectionAction {
  #config: ConfigEntry | undefined;

  /** Loads the configuration, which is kept once the server has told it. */
  async setup() {
    if (this.#config) return;
    const answer = await ztAction.doGetDynConfigByKey(KEY);
    this.#config = answer.read(({ configs: [entry] = [] }) => (entry?.key === KEY ? entry : OFF));
  }

  /** `portrait`: the address of the picture, which is uploaded already. */
  async faceDetection(portrait: string): Promise<FaceDetection> {
    await this.setup();
    const { enable, reset_failure_count: limit } = this.#config ?? OFF;
    if (enable === 0) return { detectionResult: true, aiGender: -1 };

    const failures = getFaceDetectionFailureCount();
    if (failures >= (typeof limit === 'number' ? limit : FAILURES)) {
      setFaceDetectionFailureCount(0);
      return { detectionResult: true, aiGender: -1 };
    }

    const answer = await look(portrait);
    const aiGender = answer.readOr(-1, ({ portraits }) => portraits.cover_info_v2.gender ?? -1);
    const detectionResult = aiGender === 0 || aiGender === 1;
    setFaceDetectionFailureCount(detectionResult ? 0 : failures + 1);
    const event = detectionResult ? 'head_ai_check_pass' : 'head_ai_check_fail';
    maidianApi.upload(event, 'click', { gender: aiGender, image_url: portrait });
    return { detectionResult, aiGender };
  }
}

export const faceDetectionAction = new FaceDetectionAction();

async function look(portrait: string) {
  const answer = await post<{ portraits: { cover_info_v2: { gender?: number } } }>(
    '/user_portrait',
    {},
    { id: required(ownId), token: settings.portraitToken, portrait, portrait_names: 'cover_info_v2' },
  );
  Logger.info(`response errorCode = ${answer.errorCode}, response data = ${JSON.stringify(answer.data)}`);
  return answer;
}
