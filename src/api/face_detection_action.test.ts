import { afterEach, beforeEach, expect, type Mock, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { getFaceDetectionFailureCount, setFaceDetectionFailureCount } from '#/utils/prefs/login';
import { ApiResponse } from './api_common';
import { FaceDetectionAction } from './face_detection_action';
import { Fetcher } from './fetcher';
import { maidianApi } from './maidian';

const good = (data: object) => new ApiResponse(0, '', { ...data });
const bad = new ApiResponse(-1, 'http error');
const configured = (entry: object) => good({ configs: [{ key: 'face_detection', ...entry }] });
const recognised = (gender: number | null) => good({ portraits: { cover_info_v2: { gender } } });

let configuration: Mock;
let look: Mock;
const check = (action = new FaceDetectionAction()) => action.faceDetection('http://a/b.png');

beforeEach(() => {
  configuration = vi.spyOn(Fetcher.apiZt, 'doPost').mockResolvedValue(configured({}));
  look = vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(recognised(null));
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  setFaceDetectionFailureCount(0);
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('after two failures in a row the next picture passes unseen, whatever the configuration leaves out', async () => {
  const passed = [];
  for (let i = 0; i < 4; i++) passed.push((await check()).detectionResult);
  expect(passed).toEqual([false, false, true, false]);
  expect(look).toHaveBeenCalledTimes(3);
});

test.each([
  { answer: recognised(0), detectionResult: true, aiGender: 0 },
  { answer: recognised(1), detectionResult: true, aiGender: 1 },
  { answer: recognised(2), detectionResult: false, aiGender: 2 },
  { answer: good({}), detectionResult: false, aiGender: -1 },
  { answer: bad, detectionResult: false, aiGender: -1 },
])('gender $aiGender in the picture: $detectionResult', async ({ answer, ...result }) => {
  setFaceDetectionFailureCount(1);
  look.mockResolvedValue(answer);
  expect(await check()).toMatchObject(result);
  expect(getFaceDetectionFailureCount()).toBe(result.detectionResult ? 0 : 2);
  const event = `head_ai_check_${result.detectionResult ? 'pass' : 'fail'}`;
  expect(maidianApi.upload).toHaveBeenCalledWith(event, 'click', {
    gender: result.aiGender,
    image_url: 'http://a/b.png',
  });
});

test.each([
  ['switched off', configured({ enable: 0 }), 1],
  ['another entry comes first', good({ configs: [{ key: 'other' }, { key: 'face_detection' }] }), 1],
  ['the configuration is not to be had', bad, 2],
])('without a check where it is %s', async (_why, answer, loads) => {
  configuration.mockResolvedValue(answer);
  const action = new FaceDetectionAction();
  expect(await check(action)).toEqual({ detectionResult: true, aiGender: -1 });
  await check(action);
  expect(look).not.toHaveBeenCalled();
  expect(configuration).toHaveBeenCalledTimes(loads); // a failed load is tried again
});
