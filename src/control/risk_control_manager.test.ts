import { afterEach, expect, test, vi } from 'vitest';
import { nav } from '#/base/navigation';
import { Risk } from '#/model/risk';
import { PrefX } from '#/utils/pref_x';
import { needWashWhite, needWashWhiteWithNotJump, riskControlManager } from './risk_control_manager';

afterEach(() => riskControlManager.removeFromRisk(123));

test.each([
  [undefined, false],
  [1, false],
  [2, true],
  [3, false],
])('level %s asks for a face: %s', (level, isNeeded) => {
  const opened = vi.spyOn(nav, 'push').mockResolvedValue(undefined);
  riskControlManager.setRisk(new Risk({ level }), 123);
  expect(needWashWhiteWithNotJump()).toBe(isNeeded);
  expect(opened).not.toHaveBeenCalled();
  expect(needWashWhite()).toBe(isNeeded);
  expect(opened.mock.calls).toEqual(isNeeded ? [['login_face_verify']] : []);
});

test('is held against each user by himself, until it is taken back', () => {
  riskControlManager.setRisk(new Risk({ level: 2, oType: 'chat' }), 123);
  riskControlManager.init(124);
  expect(riskControlManager.inRisk).toBeUndefined();
  riskControlManager.removeFromRisk(124);
  expect(JSON.parse(PrefX.getString('key_risk_control_123}') ?? '')).toMatchObject({ level: 2, o_type: 'chat' });

  riskControlManager.init(123);
  expect(riskControlManager.inRisk).toMatchObject({ level: 2 });
  riskControlManager.removeFromRisk(123);
  riskControlManager.init(123);
  expect(riskControlManager.inRisk).toBeUndefined();
});

test.each(['{', '{"level":"high"}', '7'])('what cannot be read bars nobody from logging in: %s', (stored) => {
  PrefX.setString('key_risk_control_123}', stored);
  riskControlManager.init(123);
  expect([riskControlManager.inRisk, PrefX.get('key_risk_control_123}')]).toEqual([undefined, undefined]);
});
