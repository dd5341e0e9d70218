import { appendFileSync, readFileSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import { crowded } from './crowded.mjs';
import { app, guarded, run, startTimers, stopTimers, told, uncaught } from './engine.mjs';
import { SIZE } from './glass.mjs';
import { strange } from './looks.mjs';
import { phone } from './modules/android.mjs';
import { painted } from './modules/beauty.mjs';
import { awake } from './modules/device.mjs';
import './modules/files.mjs';
import { disk } from './modules/memory.mjs';
import './modules/network.mjs';
import { notices, takeNotice } from './modules/notices.mjs';
import { begin, openedOutside, ROOT, tell, turnTo } from './modules/react_native.mjs';
import { session } from './modules/sound.mjs';
import './modules/sqlite.mjs';
import { listening, loseCamera, tracksOf } from './modules/webrtc.mjs';
import { paint } from './paint.mjs';
import { allowed, isAsking, permit, refused } from './permissions.mjs';
import { called, enterField, fields, find, isStill, leaveField, seen, touch, typeText, words } from './screen.mjs';
import { isIos } from './sources.mjs';

const { BUNDLE, PAGE, LOGS } = process.env;

const webPage = () => find(({ props }) => props.newSource);

/** The functions of the phone, which phone.ts describes. */
const ways = {
  async see(what) {
    await until(
      () => called(what),
      () => `${what} doesn't come`,
    );
  },
  async miss(what) {
    await until(
      () => !called(what),
      () => `${what} stays`,
    );
  },

  async tap(what, ms) {
    await ways.see(what);
    await pause(350); // two taps within 300 ms are one
    const view = await until(
      () => isStill() && called(what),
      () => `${what} can't be touched`,
    );
    await touch(view, ms);
  },

  async write(text) {
    await until(
      () => fields().length,
      () => 'there is no field',
    );
    let typed = '';
    for (const sign of text) {
      typed += sign;
      typeText(fields().at(-1), typed);
      await pause(10);
    }
    await pause(200);
  },

  async raiseKeyboard(height) {
    const field = () => fields().at(-1) ?? webPage();
    await until(field, () => 'there is no field');
    await pause(400); // it comes in
    enterField(field(), height);
    await until(
      () => [...seen()].some(({ props }) => [props.paddingBottom, props.marginBottom, props.bottom].includes(height)),
      () => 'the keyboard lifts nothing',
    );
  },

  fill() {
    disk.isFull = true;
  },
  refuse: (...kinds) => void kinds.map((kind) => refused.add(kind)),
  permit,

  /** Android stops the app's timers then, unless it has a task. An iPhone lets the app run for a moment. */
  async leave() {
    await until(
      () => !isAsking(),
      () => 'the system asks on and on',
    );
    turnTo(...(isIos ? ['inactive', 'background'] : ['background']));
    if (isIos) loseCamera();
    else if (!phone.hasTimers) stopTimers();
  },
  comeBack() {
    startTimers();
    turnTo('active');
  },
  sweepAway() {
    turnTo('background');
    app.RN$stopSurface(ROOT);
  },
  openWindow(link) {
    if (link) tell('url', { url: link }); // app.plugin.js
    begin();
    turnTo('active');
  },
  telephone: (isTalking) => tell('roomIsHeard', !isTalking), // Room.java
  async tapNotice(what) {
    await until(
      () => notices().some((notice) => notice.includes(what)),
      () => `No notice says ${what}, but ${notices().join(', ')}`,
    );
    const tellApp = takeNotice(what);
    ways.comeBack();
    tellApp();
  },

  async pressBack(times = 1) {
    for (let i = 0; i < times; i++) {
      tell('hardwareBackPress');
      await pause(500);
    }
  },
  openLink: (url) => tell('url', { url }),

  /** Pictures come a moment after their views. */
  async seeVideos(least) {
    const videos = () => [...seen()].filter((view) => view.name === 'RTCVideoView');
    const isEmpty = ({ props }) => !tracksOf(props.streamURL).length;
    await until(
      () => videos().length >= least && !videos().some(isEmpty),
      () => `${videos().filter(isEmpty).length} of ${videos().length} videos show nothing`,
    );
  },

  look: () => ({
    field: fields().at(-1)?.props.text,
    allowed: allowed(),
    isAwake: !!awake.size,
    isInBar: !!phone.notice,
    hasTimers: phone.hasTimers,
    hasFoundPlace: phone.hasFoundPlace,
    hasMicrophone: session.hasMicrophone,
    output: isIos ? session.output : phone.output,
    openedOutside,
    hasPagesBehind: webPage()?.family.canGoBack,
    isHeard: listening().includes('audio'),
    isSeen: listening().includes('video'),
    painted: painted(),
  }),

  readFor: (ms) => unreadUntil(pause(ms), true),

  /** Waits for pages that are coming in. */
  async shot(file) {
    await pause(600);
    await paint(file);
  },

  /** Each page of a share of all routes; gives those that stay empty or fail. */
  async openPages(share, shares) {
    const lab = await until(
      () => app.lab,
      () => 'the list of pages doesn’t come',
    );
    app.document = { getElementById: counted };
    const wrong = [];
    for (const page of lab.names.filter((_, i) => i % shares === share)) {
      isForm = false;
      const opened = Promise.race([lab.open(page), pause(PATIENCE)]).catch(({ message }) => message);
      const [time, unread] = await Promise.all([opened, unreadUntil(opened)]);
      const why = [...(time > 0 ? [] : ['stays empty']), ...faults(), ...unread];
      if (isForm) why.push(...(await hiddenBelowKeys(lab, page)));
      if (why.length) wrong.push(`${page} ${why.join('; ')}`);
    }
    return wrong;
  },
};

/** In milliseconds. Several phones start at once, and the machine may be busy. */
const PATIENCE = 30_000;

async function until(look, why) {
  for (const end = Date.now() + PATIENCE; Date.now() < end; await pause(100)) {
    const found = look();
    if (found) return found;
  }
  throw new Error(`${why()}. In sight: ${words().join(' | ').slice(-900)}`);
}

async function unreadUntil(end, isAtRest) {
  const unread = new Set();
  const reading = setInterval(() => crowded(isAtRest).map((fault) => unread.add(fault)), 300);
  await end;
  clearInterval(reading);
  return [...unread];
}

/** Whether the last opened page has a field. */
let isForm = false;

/** Checks that the keyboard doesn't cover the field of a page. */
async function hiddenBelowKeys(lab, page) {
  await until(
    () => !fields().length,
    () => `${page} stays`,
  );
  void lab.show(page);
  await until(
    () => fields().length,
    () => `${page} has no field any more`,
  );
  await pause(1000); // it comes in, with what it asks for
  const field = fields().at(-1);
  enterField(field, KEYS);
  const isHidden = () => {
    let end = 0;
    app.nativeFabricUIManager.measureInWindow(fields().at(-1), (_x, y, _width, height) => {
      end = y + height;
    });
    return end > SIZE.height - KEYS;
  };
  for (let tries = 0; tries < 20 && isHidden(); tries++) await pause(200); // the page makes room
  const wrong = isHidden() ? ['The keyboard covers what is written'] : [];
  leaveField(field);
  lab.close();
  await pause(500);
  return wrong;
}
const KEYS = 336;

/** What the lab of pages asks a browser's document: how much there is to see. */
function counted(id) {
  const [page] = [...seen()].filter(({ props }) => props.nativeID === id);
  if (!page) return null;
  const shown = [...seen([page])];
  isForm ||= fields([page]).length > 0;
  return {
    getBoundingClientRect: () => ({ left: 0 }),
    querySelectorAll: () => shown,
    textContent: words([page]).join(''),
  };
}

/** What the app says of an error that it has caught, but can't have expected. */
const BROKEN = /\b(Type|Reference|Syntax)Error\b/;
const CRASH = /EXCEPTION CAUGHT/;

/** The faults since the last call, each once. */
function faults() {
  const errors = uncaught.splice(0).map((error) =>
    String(error?.stack ?? error)
      .split('\n')
      .slice(0, 3)
      .join(' '),
  );
  const lines = told.splice(0).map(([, text]) => text);
  if (LOGS) appendFileSync(`${LOGS}/${process.env.OS}-${process.pid}.log`, lines.map((line) => `${line}\n`).join(''));
  const said = lines.filter((line, i) => BROKEN.test(line) || CRASH.test(lines[i - 1]));
  const all = [...errors, ...said, ...strange()];
  return [...new Set(all)].map((fault) => fault.slice(0, 400));
}

let last = Promise.resolve();
process.on('message', ({ way, args }) => {
  last = last.then(async () => {
    const wrong = [];
    const answer = await Promise.resolve(args)
      .then((given) => ways[way](...given))
      .catch(({ message }) => void wrong.push(message));
    process.send({ answer, wrong: [...wrong, ...faults()] });
  });
});
process.on('disconnect', () => process.exit());

if (PAGE) app.location = { search: `?${PAGE}` };
guarded(() => run(readFileSync(BUNDLE, 'utf8'), 'app.js'));
begin();
