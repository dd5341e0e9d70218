import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { Dadavav } from '#/model/dadavav';
import { DynamicInfo } from '#/model/moment';
import { UserInfo } from '#/model/user';
import { DynamicStatisticsManager } from './visits';

const momentOf = (feedId: number, author?: number) => new DynamicInfo({ feedId, user: new UserInfo({ id: author }) });
const told = () => vi.mocked(dynamicAction.addUserVisitNum).mock.calls;

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1 });
  vi.spyOn(dynamicAction, 'addUserVisitNum').mockResolvedValue(new ApiResponse(500));
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

test('a moment is reported once a minute, whatever is done with it and however the server answers', () => {
  const visit = DynamicStatisticsManager.uploadDynamicInfo;
  visit(momentOf(11, 2), 'detail');
  visit(momentOf(12, 2), 'picture');
  vi.advanceTimersByTime(59_000);
  visit(momentOf(11, 2), 'comment');
  expect(told()).toEqual([
    ['11', 'detail'],
    ['12', 'picture'],
  ]);
  vi.advanceTimersByTime(1000);
  visit(momentOf(11, 2), 'comment');
  expect(told()[2]).toEqual(['11', 'comment']);
});

test.each([
  ["one's own", momentOf(21, 1)],
  ['one without a number', momentOf(0, 2)],
  ['one without an author', momentOf(22)],
])('%s is not reported', (_, moment) => {
  DynamicStatisticsManager.uploadDynamicInfo(moment, 'detail');
  expect(told()).toEqual([]);
});
