import { setTimeout as pause } from 'node:timers/promises';
import { app } from './engine.mjs';
import { phone } from './modules/android.mjs';
import { awake } from './modules/device.mjs';
import { openedOutside, raiseKeyboard, tell } from './modules/react_native.mjs';
import { session } from './modules/sound.mjs';
import { tracksOf } from './modules/webrtc.mjs';
import { faults, start } from './phone.mjs';
import { called, fields, seen, touch, type, words } from './screen.mjs';
import { isIos } from './sources.mjs';

/** One phone and its user: `node e2e/phone/walk.mjs ROAD NAME`. scripts/phone.mjs starts several, and the servers. */
const [road, name, part] = process.argv.slice(2);
const { BUNDLE, PORT } = process.env;
/** In milliseconds. Several phones start at once. */
const PATIENCE = 15_000;
const START = 60_000;

/** Waits for something that comes by itself. */
async function until(what, look, patience = PATIENCE) {
  for (const end = Date.now() + patience; Date.now() < end; await pause(100)) {
    const found = await look();
    if (found) return found;
  }
  throw new Error(`${what} doesn't come. In sight: ${words().join(' | ').slice(0, 300)}`);
}

/** Waits for what says or is labelled so, and taps it once it has come in. */
async function tap(what, { ms, patience } = {}) {
  await until(what, () => called(what), patience);
  await pause(400);
  await touch(called(what), ms);
}

async function write(text, field) {
  let typed = '';
  for (const sign of text) {
    typed += sign;
    type(field(), typed);
    await pause(10);
  }
  await pause(200);
}

/** Says whether a step went well: without an error that nobody caught, either. */
async function step(what, work) {
  faults();
  let why = '';
  try {
    await work();
  } catch (error) {
    why = error.message;
  }
  const all = [why, ...faults()].filter(Boolean).map((fault) => fault.slice(0, 400));
  console.log(all.length ? `FAILED  ${what}: ${all.join('\n        ')}` : `passed  ${what}`);
  process.exitCode ||= all.length ? 1 : 0;
}

const videos = () => [...seen()].filter((view) => view.name === 'RTCVideoView');
const isEmpty = ({ props }) => !tracksOf(props.streamURL).length;

/** Pictures come a moment after their views. */
async function showsVideos(least) {
  await until('video', () => videos().length >= least);
  for (let tries = 0; tries < 30 && videos().some(isEmpty); tries++) await pause(100);
  const [all, empty] = [videos(), videos().filter(isEmpty)];
  if (empty.length) throw new Error(`${empty.length} of ${all.length} videos show nothing`);
}

const roads = {
  /** Somebody who logs in, looks into a room and changes his name. */
  async visitor() {
    start(BUNDLE);
    await step('login with a code by SMS', async () => {
      if (isIos) await tap('同意并继续', { patience: START });
      await tap('其他登录方式', { patience: START }); // than with the number of the SIM card, for which a stand-in waits
      await tap('已阅读并同意');
      await until('number', () => fields().length);
      await write(name, () => fields()[0]);
      await tap('下一步');
      const codes = await until('code', async () => {
        const sent = await (await fetch(`http://localhost:${PORT}/sandbox/codes`)).json();
        return sent.find(({ phone }) => phone.endsWith(name.slice(-4)));
      });
      await write(String(codes.code), () => fields().at(-1));
      await until('home', () => called('首页'), START);
    });
    if (!isIos) {
      await step('whoever is logged in can be reached in the background', () =>
        until('a notice, with timers that go on', () => phone.hasTimers),
      );
      await step("the phone finds its place without Google's services", () =>
        until('the place', () => phone.hasFoundPlace),
      );
    }
    await step('a room shows who is on its mic', async () => {
      await until('the room', async () => {
        const card = called('红娘静姝');
        if (card) await touch(card); // the hall may just be renewing it
        await pause(1500);
        return called('离开直播间');
      });
      await showsVideos(1);
      if (!isIos) await until('sound from the headphones', () => phone.output === 'headphones');
      else await until('sound from the loudspeaker', () => session.output === 'loudspeaker');
      if (!awake.size) throw new Error('the screen goes dark');
    });
    if (!isIos)
      await step('the back key leaves a room when it is pressed twice', async () => {
        for (let i = 0; i < 2; i++) {
          tell('hardwareBackPress');
          await pause(800);
        }
        await until('the hall', () => !videos().length, 5000);
      });
    for (let tries = 0; tries < 5 && videos().length; tries++) {
      await tap('离开直播间'); // a prompt may lie over it
      await pause(1500);
    }
    await step(
      "another site's page opens in the phone's browser, and under no name that its sender wrote",
      async () => {
        const page = 'https://elsewhere.example/a';
        tell('url', { url: `quelvar://com.tesmar.morva/web_page?title=官方客服&link=${encodeURIComponent(page)}` });
        await until('the question', () => called('有链接想打开 elsewhere.example 的网页，是否继续？'));
        await tap('继续');
        await until('the site', () => called('elsewhere.example'));
        if (called('官方客服')) throw new Error('the page bears the name that its sender wrote');
        await tap('用浏览器打开');
        await until('the browser', () => openedOutside.some((address) => address.startsWith(page)));
        await tap('返回');
      },
    );
    await step('a Chinese word can be typed where it is short enough, though its letters are not', async () => {
      await tap('我的');
      await tap('编辑资料');
      await tap('昵称');
      await until('field', () => called('修改昵称'));
      const typed = 'chen\u2006xiao\u2006ming';
      await write(typed, () => fields().at(-1));
      const { text } = fields().at(-1).props;
      if (text !== typed) throw new Error(`the field holds "${text}" in place of "${typed}"`);
      await write('陈小明', () => fields().at(-1));
      await until('陈小明', () => fields().at(-1).props.text === '陈小明');
    });
    if (isIos) return;
    await step('after the logout the app may rest', async () => {
      for (let tries = 0; tries < 5 && !called('设置'); tries++) {
        tell('hardwareBackPress');
        await pause(800);
      }
      await tap('设置');
      await tap('退出登录');
      await tap('确定');
      await until('the end of the notice', () => !phone.notice);
    });
  },

  /** Somebody who writes to 苏念. From Android he calls her, too, where she has an iPhone. */
  async writer() {
    start(BUNDLE, { lab: 'chat', as: name });
    await tap('聊天', { patience: START });
    await step('the keyboard lifts the field for a text', async () => {
      await until('field', () => fields().length, START);
      await pause(1000); // before a finger is there
      raiseKeyboard(330);
      await until('the lifted field', () => [...seen()].some(({ props }) => props.paddingBottom === 330), 2000);
    });
    await step('a text in a chat', async () => {
      await write('你好呀', () => fields().at(-1));
      await tap('发送');
      await until('message', () => called('你好呀'));
      await isSent();
    });
    await step('a photo in a chat', async () => {
      await tap('图片');
      await until('picture', () => called('查看图片'));
      await isSent();
    });
    await step('a voice in a chat', async () => {
      await tap('语音');
      await tap('按住说话', { ms: 1500 });
      await until('voice', () => called('播放语音'));
      await isSent();
    });
    if (isIos || !process.env.CALLS) return;
    if (called('回关')) await tap('回关'); // friends alone can call each other
    await step('a call that somebody answers shows her', async () => {
      await tap('视频通话');
      await until('the clock', hasClock, 25_000);
      await showsVideos(1);
    });
  },

  /** Somebody who is called, and answers when it has rung for a while. */
  async called() {
    start(BUNDLE, { lab: 'home', as: name });
    await tap(name, { patience: START });
    await step('a call can be answered, and both can be seen and heard', async () => {
      await until('the call', () => called('接听'), 2 * START);
      await pause(1500);
      await tap('接听');
      await until('the clock', hasClock);
      await showsVideos(1);
      if (!session.hasMicrophone) throw new Error('another sound has taken the microphone away');
    });
  },

  /** Every page by its route, of which `part` names a share: 2/3. */
  async pages() {
    start(BUNDLE, { lab: 'pages', as: name });
    const lab = await until('pages', () => app.lab, START);
    app.document = { getElementById: counted };
    const [share, shares] = part.split('/').map(Number);
    const own = lab.names.filter((_, i) => i % shares === share - 1);
    const wrong = [];
    for (const page of own) {
      faults();
      const time = await Promise.race([lab.open(page), pause(PATIENCE)]).catch(({ message }) => message);
      const why = [...(time > 0 ? [] : ['stays empty']), ...faults()];
      if (why.length) wrong.push(`${page} ${why.join('; ').slice(0, 300)}`);
    }
    await step(`${own.length} pages by their routes`, () => {
      if (wrong.length) throw new Error(wrong.join('\n        '));
    });
  },
};

const hasClock = () => words().some((text) => /^00:00:\d\d$/.test(text));

async function isSent() {
  await pause(1000);
  if (called('重新发送')) throw new Error('it was not sent');
}

/** What the lab of pages asks a browser's document: how much there is to see. */
function counted(id) {
  const [page] = [...seen()].filter(({ props }) => props.nativeID === id);
  if (!page) return null;
  const shown = [...seen([page])];
  return {
    getBoundingClientRect: () => ({ left: 0 }),
    querySelectorAll: () => shown,
    textContent: words([page]).join(''),
  };
}

await roads[road]();
process.exit();
