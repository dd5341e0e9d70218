import type { Browser } from 'playwright-core';
import { PrivateCtrl } from '../sandbox/world/private_messages';
import { phone } from './browser';
import type { Services } from './journey';
import { appears, touched } from './talk';

/** Two people who follow each other. The man has their chat open, with a past call in it, the woman the home page. */
export async function pair(browser: Browser, { world, address }: Services, look?: Parameters<typeof phone>[2]) {
  const [him, her] = [world.named('陈默')?.id ?? 0, world.named('苏念')?.id ?? 0];
  world.follows.set(him, her);
  world.follows.set(her, him);
  for (const uid of [him, her]) Object.assign(world.people.get(uid) ?? {}, { user_flag: 4 }); // certified
  world.money.earn(him, 'diamond', 10_000, '充值');
  const open = (lab: string, as: string) => phone(browser, `${address}?${new URLSearchParams({ lab, as })}`, look);
  const woman = await open('home', '苏念');
  await woman.getByText('苏念', { exact: true }).tap();
  await woman.getByRole('tab').first().waitFor();
  const man = await open('chat', '陈默');
  await man.getByText('聊天', { exact: true }).tap();
  await man.getByLabel('消息', { exact: true }).waitFor();
  const record = { ctrl: PrivateCtrl.CallRecord, extra: { status: 2 } };
  world.messages.sendToBoth(him, her, 'QV:PrivateCtrlMsgPC', record);
  await man.getByText('已取消', { exact: true }).waitFor();
  return { man, woman };
}

/**
 * Each run is a call. It returns the milliseconds from the tap that answers until the man sees the woman and her clock
 * runs.
 */
export async function callers(browser: Browser, services: Services) {
  const { man, woman } = await pair(browser, services, { isBuilt: true });
  await man.evaluate(keepDevicesAwake);
  const record = man.getByText(/^(已取消|通话时长)/).last();

  return async () => {
    await record.tap();
    const answer = woman.getByLabel('接听');
    await answer.waitFor();
    const met = Promise.all([man.evaluate(seesHer), woman.evaluate(appears, '00:00:0')]);
    const tapped = woman.evaluate(touched);
    await answer.tap();
    const time = Math.max(...(await met)) - (await tapped);
    await man.getByLabel('挂断').last().tap();
    await man.getByText('挂断', { exact: true }).tap();
    await woman.getByText('返回', { exact: true }).tap();
    await woman.getByRole('tab').first().waitFor();
    await record.waitFor();
    return time;
  };
}

/** Chromium stops its camera service some seconds after the last use. On phones it always runs. */
const keepDevicesAwake = async () => {
  const held = await navigator.mediaDevices.getUserMedia({ video: true, audio: true });
  Object.assign(globalThis, { held });
};

const seesHer = () =>
  new Promise<number>((done) => {
    const look = () => {
      const video = document.querySelector('video');
      if (video) video.requestVideoFrameCallback((now) => done(performance.timeOrigin + now));
      else requestAnimationFrame(look);
    };
    look();
  });
