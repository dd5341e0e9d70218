/*
 * Plays a chat between a matchmaker and a user assigned to her, and checks that her progress and
 * reward follow. The messages alternate between two pages on one server, and her counter goes from
 * 0/5 to 3/5.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, test } from 'vitest';
import { goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
// If the server failed to start, `services` is undefined, and `?.` keeps that first error the only
// one.
afterAll(() => services?.server.close());

const WORDS = '请输入消息...';
const say = async (page: Page, words: string) => {
  await type(page.getByPlaceholder(WORDS), words);
  await text(page, '发送').tap();
};

test('a matchmaker is paid for a chat with an assigned user', async () => {
  const man = await goHome(services, '陈默');
  const matchmaker = await goHome(services, '红娘晓月');
  await matchmaker.getByRole('tab', { name: '消息' }).tap();
  await matchmaker.getByRole('tab', { name: '聊聊交友' }).tap();
  await text(matchmaker, '开启').tap();
  await text(matchmaker, '(0/5)').tap();
  await say(matchmaker, '你好');
  await man.getByRole('tab', { name: '消息' }).tap();
  await man.waitForTimeout(2500); // the rows have found their places
  await text(man, /你好$/).tap();
  for (let turn = 1; turn <= 3; turn++) {
    await say(man, `第${turn}句`);
    // She replies only after his words have arrived, which keeps the turns in order. His third
    // message gets no reply.
    await text(matchmaker, `第${turn}句`).waitFor();
    if (turn < 3) await say(matchmaker, `好的${turn}`);
  }
  await matchmaker.getByRole('button', { name: '聊聊奖励 0/2' }).waitFor();
  await matchmaker.goBack();
  await text(matchmaker, '(3/5)').waitFor();
  await text(matchmaker, '+1').waitFor();
});
