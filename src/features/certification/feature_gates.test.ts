import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import * as questions from '#/components/dialog/confirm_dialog';
import * as prompts from '#/components/dialog/portrait_prompt';
import { jumpUtil } from '#/components/open_person';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import * as upload from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { ImTotalMsgLimit } from '#/model/im_limit_config';
import { UserInfo } from '#/model/user';
import { AuditProfile } from '#/model/user_details';
import * as toasts from '#/utils/toast/toast_util';
import * as gates from './feature_gates';

let led: string[];
beforeEach(() => {
  led = [];
  vi.spyOn(maidianApi, 'upload').mockImplementation((name, _type, info) => void led.push(`${name} ${info?.oper_type}`));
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
  expect(gates.interruptActionWithoutPortrait('说话', { action: 'sayHello', errorCode })).toBe(!expected.length);
  await vi.waitFor(() => expect(led).toEqual(expected));
});

const vip = gates.showForbidFeatureWithVipDialog;
const realName = gates.showForbidFeatureWithRealNameCertificatedDialog;
const face = gates.showForbidFeatureWithFaceVerifiedDialog;
const FACELESS = { defaultPortrait: 1 };

test.each<[string, gate: typeof vip, ...Parameters<typeof vip>, me?: Partial<UserInfo>]>([
  ['每日最多给每个人发20条消息，开通VIP解锁无限发消息', vip, 'sendMsg', { limitMemberCount: -1, limitMsgCount: 20 }],
  ['每日最多给3人发消息，通过真人认证解锁无限发消息', face, 'sendMsg', { limitMemberCount: 3, limitMsgCount: 0 }],
  ['每日最多给30人点赞，通过真人实名认证解锁更多点赞', realName, 'thumbUp', { limitMemberCount: 30 }, FACELESS],
  [
    '每日最多给5人发2条消息，通过真人实名认证解锁无限发消息',
    realName,
    'sendMsg',
    { limitMemberCount: 9, limitMsgCount: 2 },
    FACELESS,
  ],
  ['通过真人实名认证，解锁发送语音消息', realName, 'sendVoiceMsg', {}],
])('%s', async (title, gate, feature, limits, me = { defaultPortrait: 0 }) => {
  const ask = vi.spyOn(questions, 'showConfirmDialog').mockResolvedValue(false);
  DorvZTConfigManager.instance.femaleTotalMsgLimit = new ImTotalMsgLimit({ conPrimaryLimit: 5 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, ...me });
  await gate(feature, limits);
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ title }));
  expect(led).toEqual([]);
});
