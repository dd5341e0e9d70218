/*
 * Plays two users against one server started for the whole file: the first publishes on a topic
 * page, the second comments, and the first replies from the notifications and deletes the moment.
 * The steps build on each other, and the waits between them hold one window back until the page
 * shows the expected result.
 */
import { afterAll, beforeAll, test } from 'vitest';
import { phone } from './browser';
import { browser, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services.server.close());

const WORDS = '排队摸一只金毛，我也排了。';

/** A user on the page of a topic. */
async function openTopic(name: string) {
  const page = await phone(browser, `${services.address}?${new URLSearchParams({ lab: 'moments', as: name })}`);
  await text(page, '下班路上').tap();
  await text(page, '聊聊这个话题').waitFor();
  return page;
}

test('a moment is written, found by others, commented on and deleted', async () => {
  const author = await openTopic('陈默');
  await text(author, '最新').tap();
  await text(author, '聊聊这个话题').tap();
  await type(author.getByPlaceholder('分享你的新鲜事吧！'), WORDS);
  await text(author, '发布').tap();
  await text(author, WORDS).waitFor();

  const reader = await openTopic('苏念');
  await text(reader, '最新').tap();
  await text(reader, WORDS).tap();
  await text(reader, '还没有评论').waitFor();
  await type(reader.getByLabel('评论内容'), '在哪个路口？');
  await text(reader, '评论').tap();
  await text(reader, '1条评论').waitFor();

  await author.getByLabel('动态通知').tap();
  await text(author, '在哪个路口？').tap();
  await text(author, '1条评论').waitFor();
  // The next tap hits the same words as the last one. The pause outlasts the 400 ms for which the
  // app holds back second taps.
  await author.waitForTimeout(600);
  await text(author, '在哪个路口？').tap();
  await type(author.getByPlaceholder('回复苏念:'), '凤起路');
  await text(author, '评论').tap();
  // A reply counts as a comment too, so 1 becomes 2.
  await text(author, '2条评论').waitFor();

  await author.getByLabel('更多').filter({ visible: true }).last().tap();
  await text(author, '删除').tap();
  await text(author, '确认').tap();
  await text(author, '动态删除成功').waitFor();
  // Also met when the element has left the page altogether.
  await text(author, WORDS).waitFor({ state: 'hidden' });
});
