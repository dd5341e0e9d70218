import type { Browser } from 'playwright-core';
import { fillStage } from '../sandbox/stage';
import { phone } from './browser';
import { type } from './finger';
import type { Services } from './journey';
import { card } from './visits';

/** Two people in one room. Each run returns the milliseconds from the one's tap on "发送" to the other's screen. */
export async function talk(browser: Browser, { world, address }: Services) {
  fillStage(world);
  const [room] = world.rooms.all('LIVE');
  const enter = async (name: string) => {
    const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: name })}`, {
      isBuilt: true,
    });
    await page.getByText(name, { exact: true }).tap();
    await card(page, world.people.get(room?.owner ?? 0)?.nick).tap();
    await page.getByLabel('聊天内容').waitFor();
    return page;
  };
  const [writer, reader] = [await enter('陈默'), await enter('苏念')];
  let count = 0;

  return async () => {
    const words = `你好${++count}。`;
    const seen = reader.evaluate(appears, words);
    await type(writer.getByLabel('聊天内容'), words);
    const sent = writer.evaluate(touched);
    await writer.getByText('发送', { exact: true }).tap();
    return (await seen) - (await sent);
  };
}

export const touched = () =>
  new Promise<number>((done) =>
    addEventListener('touchend', ({ timeStamp }) => done(performance.timeOrigin + timeStamp), {
      once: true,
      capture: true,
    }),
  );

export const appears = (words: string) =>
  new Promise<number>((done, fail) => {
    const begin = performance.now();
    const look = () => {
      const time = performance.now();
      if (document.body.textContent?.includes(words)) done(performance.timeOrigin + time);
      else if (time > begin + 60_000) fail(new Error(`${words} never appeared`));
      else requestAnimationFrame(look);
    };
    look();
  });
