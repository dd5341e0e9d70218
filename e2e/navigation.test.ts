/*
 * Checks which layer the back key, the browser's back and a swipe from the edge close, and what
 * the layers below learn of it. Each test starts on a fresh page at the second level, so none
 * inherits open layers from another. The short helpers act on the shared `page`, which is set
 * before each test.
 */
import type { Page } from 'playwright-core';
import { beforeEach, test } from 'vitest';
import { phone } from './browser';
import { drag } from './finger';
import { app, browser, text } from './journey';

let page: Page;
beforeEach(async () => {
  page = await phone(browser, `${app}?lab=navigation`);
  await seen('第 2 层');
  // Vitest runs the returned function after the test, which closes the page's whole context.
  return () => page.context().close();
});

const seen = (words: string) => text(page, words).waitFor();
const gone = (words: string) => text(page, words).waitFor({ state: 'hidden' });
const tap = (words: string) => text(page, words).tap();
/**
 * Starts 6 pixels from the left edge, since the swipe has to begin there to count as back.
 */
const swipe = () => drag(page, [6, 100], [300, 100]);

test('with a sheet, a dialog and a toast open, the back key closes only the dialog', async () => {
  await tap('底部面板');
  await tap('在上面弹窗');
  await tap('弹出提示');
  await seen('弹窗上面的提示');
  await page.keyboard.press('Escape');
  await gone('喜欢这里吗？');
  await seen('底部面板：没有结果');
  await seen('弹窗上面的提示');

  await tap('在上面弹窗');
  await tap('喜欢');
  await seen('底部面板：喜欢');
  await tap('第 2 项');
  await seen('答复：第 2 项');
});

test('a page pushed from a closing sheet stays, and the browser leads back', async () => {
  await tap('底部面板');
  await tap('关上并打开一页');
  await gone('第 1 项');
  await seen('第 3 层');
  await tap('弹窗');
  await seen('喜欢这里吗？');
  await page.goBack();
  await gone('喜欢这里吗？');
  await seen('第 3 层');
  await page.goBack();
  await seen('答复：打开了一页');
  await seen('被页面盖住 1 次');
});

test('a swipe from the edge counts as the back key', async () => {
  await tap('打开一页');
  await seen('第 3 层');
  await tap('先关面板再返回');
  await swipe();
  await gone('面板开着，返回键先关它');
  await seen('第 3 层');
  await swipe();
  await seen('第 2 层');
});

test('a page that fails leaves the rest alive', async () => {
  await tap('出错的页');
  await tap('返回');
  await tap('打开一页');
  await seen('第 3 层');
});
