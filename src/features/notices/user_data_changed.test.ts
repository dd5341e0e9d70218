import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import * as questions from '#/components/dialog/confirm_dialog';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import * as risk from '#/features/login/stopped_by_risk';
import { promptAtOnce } from '#/features/room/test_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { onUserDataChanged } from './user_data_changed';

let done: string[];
beforeEach(() => {
  done = [];
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', rcToken: 't', hnStage: 2 });
  vi.spyOn(Dadavav.instance.sources, 'currentUser').mockImplementation(async (_, source) => {
    done.push(`reload for ${source}`);
    return new UserInfo({ id: 7, session: 'other', role: 1 });
  });
  vi.spyOn(emiter, 'emit').mockImplementation((name, ...about) => {
    const [told] = about as unknown[];
    done.push(told instanceof UserInfo ? `${name} ${told.id}` : [name, told].join(' ').trim());
  });
  vi.spyOn(payAdapter, 'renew').mockImplementation(async () => void done.push('balance') as never);
  vi.spyOn(userAction, 'doGetCurrentUserActivityResource').mockResolvedValue(undefined);
  vi.spyOn(risk, 'isLoggedOutByRisk').mockImplementation(({ level }) => level === 3);
  promptAtOnce();
  vi.spyOn(questions, 'showConfirmDialog').mockImplementation(async ({ content, confirmText }) => {
    done.push(`${content} ${confirmText}`);
    return undefined;
  });
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  UserRelationshipManager.instance.clear();
});

const change = (changed_type: unknown, changed_value?: Json, isLate = false) =>
  onUserDataChanged({ extra: JSON.stringify({ changed_type, changed_value }) } as PrivateMessageCtrl, isLate);

const updated = 'current_user_info.update 7';
const reload = ['reload for user_data_changed', updated];
const task = '恭喜你完成了被守护的加速任务，还差1小时2分可申请红娘\n可在连麦任务中查看时长 知道了';

test.each<[what: string, kind: unknown, value: Json | undefined, done: string[]]>([
  ['something new', 99, {}, reload],
  ['nothing in particular', undefined, undefined, reload],
  ['a guard', 3, { status: 1, guard_who: { uid: 5 } }, [updated]],
  ['a guard without a status', 3, {}, []],
  ['a decoration', 5, undefined, [updated]],
  ['a risk', 6, { level: 1 }, reload],
  ['the highest risk', 6, { level: 3 }, []],
  ['a bill', 7, undefined, ['balance']],
  ['a task', 11, { task_type: 0, remain_time: 3700 }, [task, ...reload]],
  ['a task without a kind', 11, {}, reload],
  ['a role', 15, undefined, [...reload, 'user_change_role_notification']],
  ['a balance', 16, undefined, ['balance', ...reload]],
  ['new gifts', 17, { update_type: 0 }, ['refresh_gift_wall']],
  ['a fuller backpack', 17, { update_type: 1 }, ['refresh_back_pack']],
  ['a gift wall without a room', 17, { update_type: 2 }, []],
  ['a friend', 18, { op_type: 1, uid: 5 }, ['dynamic_follow_success 5', 'refresh_my_friends_list 5', ...reload]],
  ['a text for a number', 18, { op_type: 'x', uid: 5 }, reload],
])('the user has %s', async (_, kind, value, expected) => {
  await change(kind, value);
  expect(done).toEqual(expected);
});

test('the reloaded record keeps the session and the token', async () => {
  await change(15);
  expect(Dadavav.instance.currentLogonUser).toMatchObject({ session: 's', rcToken: 't', role: 1 });
});

test('a late notice reloads the user’s record, and is handled itself only if the record doesn’t show the change', async () => {
  await change(11, { task_type: 0 }, true);
  expect(done.splice(0)).toEqual(reload);
  await change(7, undefined, true);
  expect(done).toEqual(['balance']);
});

test.each([false, true])('a friendship begins and ends, also by a late notice: %s', async (isAway) => {
  const relations = UserRelationshipManager.instance;
  await change(18, { op_type: 1, uid: 5 }, isAway);
  expect(relations.isFriend(5)).toBe(true);
  await change(18, { op_type: 2, uid: 5 }, isAway);
  expect(relations.isFriend(5)).toBe(false);
});
