/*
 * Raw server data goes in through fromJson with snake-case keys, and the tests check what moments,
 * comments and topics make of it. Reading and the rule under test therefore run together. Where
 * time matters, the server clock is mocked.
 */
import { expect, test, vi } from 'vitest';
import { CommentInfo, setLiked } from './comment';
import { Dadavav } from './dadavav';
import { DynamicInfo, momentsOf } from './moment';
import { TopicInfo } from './topic';

test('A feed gives its moments, without entries of other kinds or that cannot be read', () => {
  // Only ids 1 and 3 survive: the category must be exactly 0, so an entry without one is dropped
  // too, and the text '3' isn't read as a number.
  const feed = [
    { feed_category: 0, feed_info: { feed_id: 1 } },
    { feed_category: 1, feed_info: { feed_id: 'of a newer kind' } },
    { feed_info: { feed_id: 2 } },
    null,
    { feed_category: 0, feed_info: { feed_id: '3' } },
    { feed_category: 0, feed_info: { feed_id: 3 } },
  ];
  expect(momentsOf(feed).map(({ feedId }) => feedId)).toEqual([1, 3]);
});

test('A moment is named by its text, which loses no digit', () => {
  // JSON.parse rounds the number to 9007199254740992, so only feed_id_s still holds the last
  // digit.
  const { id } = DynamicInfo.fromJson(JSON.parse('{"feed_id":9007199254740993,"feed_id_s":"9007199254740993"}'));
  expect(id).toBe('9007199254740993');
  expect(DynamicInfo.fromJson({ feed_id: 7 }).id).toBe('7');
});

test('Only pictures are shown', () => {
  const attachments = [
    { type: 1, data: { url: 'a' } },
    { type: 2, data: { url: 'film' } },
    null,
    { type: 1, data: { url: 'b' } },
  ];
  const moment = DynamicInfo.fromJson({ content: { attachments } });
  expect(moment.content?.pictures).toEqual(['a', 'b']);
});

test.each([
  [undefined, 0],
  [0, 0],
  [2, 1],
])('An author counts as liked by the relation: with a level of %s %i', (relation_level, isLike) => {
  // is_like starts at 1, so the cases that expect 0 prove that the relation overwrites it.
  const moment = DynamicInfo.fromJson({ relation_level, user: { id: 7, is_like: 1 } });
  moment.likeAuthorByRelation();
  expect(moment.user?.isLike).toBe(isLike);
});

test.each([
  [2, '1天1小时1分'],
  [3, ''],
  [4, ''],
])('On the list of level %i a moment stays on top for "%s"', (level, text) => {
  // At 1000, the last pin of level 2 leaves 90061 seconds, which is 1501 minutes or 1440 + 60 + 1.
  // Level 3 ended 600 seconds ago; level 4 has no pin and counts as deadline 0.
  vi.spyOn(Dadavav.instance, 'getServerTimestampInSeconds').mockReturnValue(1000);
  const pins = [
    { level: 2, deadline: 5 },
    { level: 2, deadline: 91_061 },
    { level: 3, deadline: 400 },
  ];
  expect(DynamicInfo.fromJson({ stick_info: pins }).stickTimeLeft(level)).toBe(text);
});

test('Likes are counted in place and never fall below none', () => {
  const comment = CommentInfo.fromJson({});
  setLiked(comment, true);
  expect(comment).toMatchObject({ isLike: 1, likeNum: 1 });
  setLiked(comment, false);
  setLiked(comment, false);
  expect(comment).toMatchObject({ isLike: 0, likeNum: 0 });
});

test.each([
  [0, ['', '']],
  [1, ['您好，该话题仅红娘月老可发布', '']],
  [2, ['您好，该话题暂时不可参与', '您好，该话题暂时不可参与']],
  [undefined, ['您好，该话题暂时不可参与', '您好，该话题暂时不可参与']],
])('A topic with the limit %s answers a guest and a matchmaker %j', (limit_role, answers) => {
  const topic = TopicInfo.fromJson({ limit_role });
  // A missing limit refuses both roles, just as 2 does.
  expect([0, 1].map((role) => topic.refusalFor(role))).toEqual(answers);
});
