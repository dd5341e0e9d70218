import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import * as upload from '#/components/avatar/quick_upload_avatar';
import * as prompts from '#/components/dialog/portrait_prompt';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { AuditProfile } from '#/model/user_details';
import * as toasts from '#/utils/toast/toast_util';
import { interruptActionWithoutPortrait } from './feature_gates';
import { jumpUtil } from './jump_util';

let led: string[];
beforeEach(() => {
  led = [];
  vi.spyOn(maidianApi, 'upload').mockImplementation(
    (event, _type, info) => void led.push(`${event} ${info?.oper_type}`),
  );
  vi.spyOn(prompts, 'showPortraitPrompt').mockImplementation(async (text) => led.push(text) > 0);
  vi.spyOn(upload, 'showQuickUploadAvatar').mockImplementation(async () => led.push('upload') > 0);
  vi.spyOn(jumpUtil, 'jumpToCertifyPage').mockImplementation(async () => void led.push('certify'));
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void led.push(String(text).slice(0, 4)) as never);
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

const event = 'hall_bloct_stranger_scenario 1';
const auditProfile = new AuditProfile({ auditPortrait: 'new' });

test.each<[who: string, me: Partial<UserInfo>, errorCode: number | undefined, led: string[]]>([
  ['an approved portrait', { portraitCheck: 1 }, 900, []],
  ['one that is looked at', { portraitCheck: 1, auditProfile }, 900, [event, '头像急速']],
  ['none', { portraitCheck: 0 }, undefined, [event, '说话', 'upload']],
  ['none, and no certificate', { portraitCheck: 2 }, 901, [event, '说话', 'certify']],
  ['something else missing', { portraitCheck: 0 }, 902, [event, '说话']],
])('somebody with %s', async (_who, me, errorCode, expected) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, ...me });
  expect(interruptActionWithoutPortrait('说话', { action: 'sayHello', errorCode })).toBe(!expected.length);
  await vi.waitFor(() => expect(led).toEqual(expected));
});
