import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { drag } from './finger';
import { goHome, type Services, serveApp, text, type } from './journey';

let services: Services;
beforeAll(async () => {
  services = await serveApp();
});
afterAll(() => services?.server.close());

const WORDS = '请输入消息...';
const say = async (page: Page, words: string) => {
  await type(page.getByPlaceholder(WORDS), words);
  await text(page, '发送').tap();
};

async function openCloseFriends(name: string) {
  const page = await goHome(services, name);
  await page.getByRole('tab', { name: '消息' }).tap();
  await page.getByRole('button', { name: '好友', exact: true }).tap();
  await page.getByRole('tab', { name: /^密友/ }).tap();
  await text(page, '设置你的密友礼物').waitFor();
  return page;
}

test('a close friend goes, hears of it, and comes back with the gift that is wanted', async () => {
  const { world } = services;
  const [her, him] = [world.named('苏念')?.id ?? 0, world.named('陈默')?.id ?? 0];
  world.closeFriends.set(her, him);
  world.closeFriends.set(him, her);
  const woman = await openCloseFriends('苏念');
  await text(woman, '去设置').tap();
  await text(woman, '花束').tap();
  await text(woman, '保存').tap();
  await text(woman, '密友(1)').waitFor();

  const man = await openCloseFriends('陈默');
  await man.goBack();
  await man.getByRole('button', { name: '更多' }).tap();
  await text(man, '删除').tap();
  await text(man, '确认').tap();
  await text(man, '暂无密友').waitFor();
  await text(woman, '暂无密友').waitFor();
  expect(world.closeFriends.has(him, her)).toBe(false);

  await man.getByRole('button', { name: '返回' }).tap();
  await text(man, '苏念').tap();
  await man.getByRole('button', { name: '礼物', exact: true }).tap();
  await text(man, '玫瑰').waitFor();
  await drag(man, [340, 650], [40, 650]);
  await text(man, '花束').tap();
  await text(woman, '密友(1)').waitFor();
  for (const page of [woman, man]) await page.context().close(); // one window for each account
});

test('a matchmaker is paid for a talk with somebody who was brought to her', async () => {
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
    await text(matchmaker, `第${turn}句`).waitFor();
    if (turn < 3) await say(matchmaker, `好的${turn}`);
  }
  await matchmaker.getByRole('button', { name: '聊聊奖励 0/2' }).waitFor();
  await matchmaker.goBack();
  await text(matchmaker, '(3/5)').waitFor();
  await text(matchmaker, '+1').waitFor();
});
