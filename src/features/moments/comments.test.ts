import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { CommentInfo } from '#/model/comment';
import { DynamicInfo } from '#/model/moment';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { commentRemovals } from './comment_acts';
import { Comments } from './comments';

const [author, reader] = [100023, 100021];
const toast = vi.fn();
let comments: Comments;
let all: number[];

beforeEach(async () => {
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast.mockReset());
  const me = as({ id: reader });
  const writer = world.people.get(author);
  const posted = writer && world.moments.publish(writer, { text: '今天的云' });
  if (!posted) throw new Error('nobody is there');
  all = Array.from({ length: 30 }, (_, i) => world.moments.comment(posted, me.id, `第${i}条`).id).reverse();
  comments = new Comments((await dynamicAction.doGetDynamicDetail(posted.id)) ?? new DynamicInfo({}));
  comments.begin();
  await vi.waitFor(() => expect(comments.rows).toHaveLength(20));
});
afterEach(() => comments.end());

const shown = () => comments.rows.map(({ commentId }) => commentId);
const said = () => toast.mock.calls.flat();

async function say(text: string) {
  comments.composer.setText(text);
  comments.composer.send();
  await vi.waitFor(() => expect(toast).toHaveBeenCalled());
}

test('what the user says stands on top once, also when the last page has come, and is counted', async () => {
  const { composer, moment } = comments;
  const below = new Comments(moment).begin(); // of the page under a sheet
  await vi.waitFor(() => expect(below.isKnown).toBe(true));
  composer.answer(comments.rows[3] ?? comments.rows[0] ?? ({} as never));
  expect(composer.hint).toBe('回复苏念:');
  await say(' 真的吗 \n\n\n 真的 ');
  expect(comments.rows[0]?.content).toMatchObject({ text: '真的吗 \n 真的', replyId: all[3] });
  expect([said(), composer.text, composer.answered, moment.commentNum]).toEqual([['回复成功'], '', undefined, 31]);
  expect(below.rows[0]).toBe(comments.rows[0]);
  below.end();
  await comments.more();
  expect(shown()).toEqual([comments.rows[0]?.commentId, ...all]);
});

test('the next page leaves out no comment after one was deleted', async () => {
  world.moments.get(Number(comments.moment.id))?.comments.splice(10, 1);
  emiter.emit('delete_comment', all[19] ?? 0);
  await comments.more();
  expect(shown()).toEqual(all.filter((_, i) => i !== 19));
});

test('a refused comment stays where it was written, and is not counted', async () => {
  world.faults.order({ at: '/api/user/feed/comment', code: 1302, message: '说得太快了', times: 1 });
  await say('再说一句');
  expect([said(), comments.composer.text, comments.moment.commentNum]).toEqual([['说得太快了'], '再说一句', 30]);
});

test('a like goes to each open list that has the comment', () => {
  const { commentId } = comments.rows[2] ?? {};
  emiter.emit('update_coment_like', Object.assign({} as never, { commentId, isLike: 1 }));
  expect(comments.rows.map(({ likeNum }) => likeNum).slice(0, 4)).toEqual([0, 0, 1, 0]);
});

test.each([
  ['taken', 0, false, 29],
  ['refused', 403, true, 30],
])('a comment whose removal is %s', async (_, code, isLeft, commentNum) => {
  const comment = comments.rows[2] ?? new CommentInfo({});
  if (code) world.faults.order({ at: '/api/user/feed/comment/del', code, times: 1 });
  await commentRemovals.run(comments.moment, comment);
  expect([shown().includes(comment.commentId), comments.moment.commentNum]).toEqual([isLeft, commentNum]);
});
