import { beforeEach, vi } from 'vitest';
import { setFaceDetectionFailureCount } from '#/utils/prefs/login';
import { ApiResponse } from './api_common';
import { ztAction } from './dorv_zt_action';
import { expectRequests, me } from './expect_requests';
import { FaceDetectionAction } from './face_detection_action';

beforeEach(() => {
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(
    new ApiResponse(0, '', { configs: [{ key: 'face_detection' }] }),
  );
});

const look = () => {
  setFaceDetectionFailureCount(0);
  return new FaceDetectionAction().faceDetection('http://a/b.png');
};
const portrait = encodeURIComponent('http://a/b.png');

expectRequests({
  loggedIn: [[look, `POST /user_portrait?id=${me.id}&token=standin&portrait=${portrait}&portrait_names=cover_info_v2`]],
});
