import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sources } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import type { Json } from '#/base/record';
import * as alerts from '#/components/dialog/supervisor_operate_alert';
import { router } from '#/features/links/router';
import { Dadavav } from '#/model/dadavav';
import type { DeltaData } from '#/model/rich_text';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { onSupervisorOperate } from './supervisor_notice';

const shown = () =>
  vi
    .mocked(alerts.showSupervisorOperateAlert)
    .mock.calls.map(([{ title, content, hasDetail }]) => [title, wordsOf(content), hasDetail ? '阅读详情' : '确定']);
const wordsOf = (content: string | readonly DeltaData[]) =>
  typeof content === 'string' ? content : content.map(({ insert }) => insert).join('');
const operate = (told: Json) => onSupervisorOperate({ extra: JSON.stringify(told) });

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
  vi.spyOn(alerts, 'showSupervisorOperateAlert').mockResolvedValue(true);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test.each<[told: Json, notice: unknown[], opened: string[]]>([
  [{ op_type: 'warn', op_msg: '请文明聊天' }, ['警告', '请文明聊天', '确定'], []],
  [{ op_type: 'other', title: '提醒', op_msg: '', jump_url: 'quelvar://a' }, ['提醒', '', '确定'], []],
  [{ rich_content: '[{"insert":"禁言"},{"insert":"一天"}]', op_msg: 'x' }, [undefined, '禁言一天', '确定'], []],
  [
    { op_type: 'forbidden_words', rich_content: '{', jump_uri: 'quelvar://b' },
    ['禁言', '{', '阅读详情'],
    ['quelvar://b'],
  ],
])('%o', async (told, notice, opened) => {
  const open = vi.spyOn(router, 'handlePushUri').mockResolvedValue(undefined);
  operate(told);
  await vi.advanceTimersByTimeAsync(5000);
  expect([shown(), open.mock.calls.map(([uri]) => uri)]).toEqual([[notice], opened]);
});

test('a banned host sees the notice 3 seconds later, when the room has closed', async () => {
  vi.spyOn(sources, 'latestRoom').mockReturnValue(new RoomInfo({ owner: 7 }));
  operate({ op_type: 'prohibit' });
  await vi.advanceTimersByTimeAsync(2999);
  expect(shown()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(shown()).toEqual([['封禁', '', '确定']]);
});
