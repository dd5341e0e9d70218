import { setTimeout as wait } from 'node:timers/promises';
import type { Browser } from 'playwright-core';
import { SONGS } from '../sandbox/cast/songs';
import { chooseSong } from '../sandbox/world/ktv';
import { phone } from './browser';
import type { Services } from './journey';

const [SINGER, LISTENER] = ['陈默', '苏念'];
const SECONDS = 12;

export async function printSinging(browser: Browser, services: Services) {
  const apart = (await singing(browser, services)).map(Math.abs).sort((a, b) => a - b);
  console.log(
    `The film of a song and its sound are ${apart[apart.length >> 1]} ms apart in another window (aim: at most 200), ` +
      `at the worst of ${apart.length} flashes ${apart.at(-1)} ms`,
  );
}

/**
 * A user sings in a chat room. The song is replaced by a film that flashes and beeps once a second. Returns for each
 * flash how many milliseconds sound and picture are apart in another window.
 */
export async function singing(browser: Browser, { world, address }: Services): Promise<number[]> {
  const room = world.rooms.all('ROOMCHAT').find(({ game }) => game === 'ktv');
  const singer = world.named(SINGER);
  const [song] = SONGS;
  if (!room || !singer || !song) throw new Error('Nobody sings');
  const host = world.people.get(room.owner)?.nick ?? '';
  const enter = async (name: string) => {
    const page = await phone(browser, `${address}?${new URLSearchParams({ lab: 'home', as: name })}`, {
      isBuilt: !process.env.APP_URL,
    });
    await page.context().route('**/sandbox/song/**', (route) => route.fulfill({ path: 'e2e/flashes.mp4' }));
    await page.getByText(name, { exact: true }).tap();
    await page.getByRole('tab', { name: '聊天室' }).tap();
    await page.evaluate(keepSounds);
    await page.getByText(host, { exact: true }).last().tap();
    await page.getByText('暂无人点歌').waitFor();
    return page;
  };
  const [stage, hall] = await Promise.all([enter(SINGER), enter(LISTENER)]);
  world.rooms.sit(room, singer);
  await stage.getByRole('button', { name: '上麦', exact: true }).tap();
  await stage.getByLabel('关闭麦克风').waitFor();
  await wait(3000);
  chooseSong(world, room, { song, uid: singer.id });
  await hall.getByLabel('鼓掌').waitFor();
  const apart = await hall.evaluate(compare, SECONDS * 1000);
  for (const page of [stage, hall]) await page.context().close();
  return apart;
}

/** Keeps all audio elements, which aren't part of the document. */
function keepSounds() {
  const sounds = new Set<HTMLMediaElement>();
  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function () {
    if (this instanceof HTMLAudioElement) sounds.add(this);
    return play.call(this);
  };
  Object.assign(window, { sounds });
}

async function compare(ms: number): Promise<number[]> {
  const device = new AudioContext();
  const meter = new AnalyserNode(device, { fftSize: 512, smoothingTimeConstant: 0 });
  for (const { srcObject } of (window as unknown as { sounds: Set<HTMLMediaElement> }).sounds)
    if (srcObject) device.createMediaStreamSource(srcObject as MediaStream).connect(meter);
  const tones = new Uint8Array(meter.frequencyBinCount);
  const beep = Math.round((1000 * meter.fftSize) / device.sampleRate);
  const canvas = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true });
  const findFilm = () => [...document.querySelectorAll('video')].find((video) => video.videoWidth > video.videoHeight);
  while (!findFilm()) await new Promise(requestAnimationFrame);
  const film = findFilm();
  const begins = { beeps: [] as number[], flashes: [] as number[] };
  const was = { beeps: true, flashes: true };
  const note = (what: keyof typeof was, is: boolean, time: number) => {
    if (is && !was[what]) begins[what].push(time);
    was[what] = is;
  };
  const listen = setInterval(() => {
    meter.getByteFrequencyData(tones);
    note('beeps', (tones[beep] ?? 0) > 150, performance.now());
  }, 5);
  const look = (_now: number, { expectedDisplayTime }: VideoFrameCallbackMetadata) => {
    if (film) canvas?.drawImage(film, 0, 0, 1, 1);
    note('flashes', (canvas?.getImageData(0, 0, 1, 1).data[0] ?? 0) > 128, expectedDisplayTime);
    film?.requestVideoFrameCallback(look);
  };
  film?.requestVideoFrameCallback(look);
  await new Promise((done) => setTimeout(done, ms));
  clearInterval(listen);
  return begins.flashes.map((flash) => {
    const gaps = begins.beeps.map((time) => Math.round(time - flash));
    return gaps.reduce((best, gap) => (Math.abs(gap) < Math.abs(best) ? gap : best), Number.POSITIVE_INFINITY);
  });
}
