import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { Gender } from '#/model/gender';
import { UserMoments } from './user_moments';

let list: UserMoments;
afterEach(() => list.end());

const entry = (feed_id: number, user: object) => ({ feed_category: 0, feed_info: { feed_id, user } });

test('what is known of an author stays where a newer answer tells less of him, and nobody unknown is somebody else', async () => {
  const full = { id: 5, nick: '小雨', gender: 1, albums: ['a.jpg'], default_portrait: 0, location: '杭州' };
  const pages = [
    [entry(1, full), entry(2, { nick: '甲' }), entry(3, { nick: '乙' })],
    [entry(4, { id: 5, nick: '大雨', location: null })],
  ];
  vi.spyOn(dynamicAction, 'doGetUserTimeline').mockImplementation(async (_uid, { offset = 0 } = {}) => {
    const more = { has_more: offset ? 0 : 1, offset: offset + 1 };
    return new ApiResponse(0, '', pages[offset] ?? [], more) as never;
  });
  list = new UserMoments(5).begin();
  await vi.waitFor(() => expect(list.isKnown).toBe(true));
  await list.more();
  const [first, second, third, last] = list.rows.map(({ user }) => user);
  expect(last).toBe(first);
  const known = { nick: '大雨', gender: Gender.female, albums: ['a.jpg'], defaultPortrait: 0, location: '' };
  expect(first).toMatchObject(known);
  expect([second?.nick, third?.nick]).toEqual(['甲', '乙']);
});
