import { afterEach, expect, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { openApp } from '#/base/navigation';
import { needWashWhiteWithNotJump, riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { WeChatLoginModel } from '#/model/login';
import { Risk } from '#/model/risk';
import { UserInfo } from '#/model/user';
import { clearLogonInfo } from '#/utils/prefs/logon_user';
import { finishLogin } from './finish_login';
import * as session from './session';

afterEach(async () => {
  await clearLogonInfo();
  Dadavav.instance.currentLogonUser = undefined;
  for (const uid of [7, 8]) riskControlManager.removeFromRisk(uid);
});

test.each([
  ['somebody else', 8, false],
  ['whoever began it', 7, true],
])('what a login that was given up has told is held against %s: %#', async (_who, id, isHeld) => {
  openApp({ '/': { view: () => null }, '/index': { view: () => null } }, '/');
  vi.spyOn(session, 'getLogid').mockResolvedValue(undefined);
  vi.spyOn(session, 'setRcUser').mockResolvedValue(true);
  vi.spyOn(userAction, 'doGetCurrentUserInfo').mockResolvedValue(new UserInfo({ id, gender: Gender.male }));
  riskControlManager.setRisk(new Risk({ level: 2 }), 7);
  await finishLogin('Phone', WeChatLoginModel.fromJson({ session: 's', rc_token: 'rc' }));
  expect(needWashWhiteWithNotJump()).toBe(isHeld);
});
