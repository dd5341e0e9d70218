import { expect, test } from 'vitest';
import { readInvitation } from './invitation';
import { relationOf, VisitorNumModel, VisitorRecordModel } from './relation';

test('The bits of a relation are told apart', () => {
  const { level, ...flags } = relationOf(40);
  expect(level).toBe(40);
  expect(Object.keys(flags).filter((name) => flags[name as keyof typeof flags])).toEqual([
    'isLiked',
    'isFollowing',
    'mayWrite',
  ]);
  expect(relationOf(128)).toMatchObject({ isFan: true, isMutualFriend: false });
});

test.each([
  [undefined, []],
  ['', []],
  ['[]', []],
  [[{ id: 7 }], [7]],
  ['[{"id":7},{"id":8}]', [7, 8]],
])('Visitors told as %j are %j', (user, ids) => {
  expect(VisitorRecordModel.fromJson({ user }).user.map(({ id }) => id)).toEqual(ids);
});

test('Visitors are written as a text, which can be read again', () => {
  const written = VisitorNumModel.fromJson({ new_visitor_list: [{ id: 7, nick: '晚风' }] }).toJson();
  expect(written).toMatchObject({ new_like_me_list: '[]', new_visitor_list: expect.any(String) });
  expect(VisitorNumModel.fromJson(written).newVisitorList).toMatchObject([{ id: 7, nick: '晚风' }]);
  const user = [null, { id: 7, albums: [5] }, { id: 8 }];
  expect(VisitorRecordModel.fromJson({ user }).user).toMatchObject([{ id: 8 }]);
});

test('An invitation leads to the room of whoever invites', () => {
  const liveinfo = { room_id: '5', live_id: '501', room_type: 'LIVE' };
  expect(readInvitation({ user: { id: 7, liveinfo }, invite_time: 9 })).toMatchObject({
    user: { id: 7 },
    inviteTime: 9000,
    roomId: '5',
    liveId: '501',
    roomType: 'LIVE',
    isRead: false,
  });
  expect(readInvitation({ invite_time: 9 })).toBeUndefined();
  expect(readInvitation({ user: { id: 7 } })).toBeUndefined();
});
