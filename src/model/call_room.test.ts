/*
 * Checks how models turn raw values into what the app uses: a fallback for unknown call actions,
 * gift sums and their order, whole minutes, and seconds made milliseconds.
 */
import { expect, test } from 'vitest';
import {
  CompanyActionOpType,
  CompanyRoomGiftDataModel,
  CompanyRoomGiftRecordModel,
  LiveCompanyRoomActionModel,
} from './call_room';
import { HostLiveSummaryModel, RoomHarassmentUserInfo } from './room_session';

test('An action that this app does not know does nothing', () => {
  // 0 to 7 are the known indexes, so 8 and -1 on either side fall back to `None`, as a missing
  // type does.
  const types = [undefined, 1, 7, 8, -1].map((action_type) => LiveCompanyRoomActionModel.fromJson({ action_type }));
  const { None, CompanyActionCall, CompanyConversationReceiverBusy: busy } = CompanyActionOpType;
  expect(types.map(({ actionType }) => actionType)).toEqual([None, CompanyActionCall, busy, None, None]);
});

test('Gifts of one kind add up in a new record, the most valuable first', () => {
  const gift = (id: number, num: number, price: number) => new CompanyRoomGiftDataModel({ id, num, price });
  const record = new CompanyRoomGiftRecordModel().with(gift(1, 1, 50)).with(gift(2, 3, 10));
  // Three more make 6 × 10 = 60, which now beats 1 × 50, so the two gifts change places.
  const next = record.with(gift(2, 3, 10));
  expect(next.data).toMatchObject([
    { id: 2, num: 6 },
    { id: 1, num: 1 },
  ]);
  expect([record.total, next.total]).toEqual([80, 110]);
  expect(record.data[1]).toMatchObject({ id: 2, num: 3 });
});

// 119 seconds are still 1 minute: the rest is cut off, not rounded.
test.each([
  [{ start_time: 1000, end_time: 1119 }, 1],
  [{ start_time: 1000, end_time: 1120 }, 2],
  [{ start_time: 1000 }, undefined],
])('The broadcast %j lasted %s minutes', (json, minutes) => {
  expect(HostLiveSummaryModel.fromJson(json).getLiveTime).toBe(minutes);
});

test('A ban is told in seconds and held in milliseconds', () => {
  const ban = RoomHarassmentUserInfo.fromJson({ duration: 600, end_time: 86_400 });
  expect(ban).toMatchObject({ duration: 600_000, endTime: 86_400_000 });
});
