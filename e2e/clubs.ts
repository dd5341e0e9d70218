import type { Browser } from 'playwright-core';
import { phone } from './browser';
import { framesOf } from './crowd';
import type { Services } from './journey';
import { leaf } from './lists';

const MEMBER = '陈默';
const CLUB = '西湖边的单身朋友';
const SAID = '刚下班，来报个到';
const SECONDS = 6;
const MINUTE = 60_000;

interface Club {
  members: number;
  /** What they say in a minute. */
  talk: number;
}

/**
 * A member of a club. `open` returns the milliseconds from the tap on its row to its messages, `scroll` the frames a
 * second at rest and while a finger goes through the messages.
 */
export async function clubMember(browser: Browser, { address }: Pick<Services, 'address'>, club: Club) {
  const { members, talk } = club;
  const tell = (about: object) => fetch(`${address}sandbox/club`, { method: 'POST', body: JSON.stringify(about) });
  let talked = 0;
  const keepTalking = async () => {
    if (Date.now() - talked < MINUTE) return;
    talked = Date.now();
    await tell({ talk });
  };
  await tell({ name: MEMBER, state: 'in' });
  await tell({ members });
  const query = new URLSearchParams({ lab: 'home', as: MEMBER });
  const page = await phone(browser, `${address}?${query}`, { isBuilt: !process.env.APP_URL });
  await page.getByText(MEMBER, { exact: true }).tap();
  await page.getByRole('tab', { name: '消息' }).tap();
  await keepTalking();
  const row = page.getByText(CLUB, { exact: true }).first();
  await row.waitFor();
  await page.waitForTimeout(20_000); // there is something to read by then

  const open = async () => {
    await keepTalking();
    const seen = page.evaluate(reads, SAID);
    await row.tap();
    return seen;
  };
  const close = async () => {
    await page.waitForTimeout(300);
    await page.getByLabel('返回').last().tap();
    await page.waitForTimeout(600);
  };
  return {
    page,
    async open() {
      const time = await open();
      await close();
      return time;
    },
    async scroll() {
      const idle = await framesOf(page, SECONDS / 2);
      await open();
      const [busy] = await Promise.all([framesOf(page, SECONDS), leaf(page, 600)]);
      await close();
      return { idle, busy };
    },
  };
}

/** The milliseconds from the next touch until a message with these words is there. */
const reads = (words: string) =>
  new Promise<number>((done) => {
    let begin = Number.POSITIVE_INFINITY;
    addEventListener('touchend', ({ timeStamp }) => (begin = timeStamp), { once: true, capture: true });
    const look = () => {
      const now = performance.now();
      const isThere = [...document.querySelectorAll('[dir="auto"]')].some(({ textContent }) => textContent === words);
      if (isThere && now > begin) done(now - begin);
      else requestAnimationFrame(look);
    };
    look();
  });
