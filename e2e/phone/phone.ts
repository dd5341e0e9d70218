import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { test as plain } from 'vitest';
import { fillStage } from '../../sandbox/stage';
import { ownServices, type Services } from '../services';

/** What scripts/phone_build.mjs makes. */
const BUILD = 'node_modules/.cache/phone';

export type System = 'android' | 'ios';
export const SYSTEMS: System[] = ['android', 'ios'];

type Permission = 'camera' | 'microphone' | 'location' | 'album' | 'notifications';

/** A phone in use. Views are found by text or label. Each function waits for what it needs. */
export interface Phone {
  see(what: string | RegExp): Promise<void>;
  miss(what: string | RegExp): Promise<void>;
  /** `ms`: how long the finger stays. */
  tap(what: string | RegExp, ms?: number): Promise<void>;
  /** Types into the last visible field, in place of its text. */
  write(text: string): Promise<void>;
  /** Opens the keyboard, `height` high, for the last field or the open web page. */
  raiseKeyboard(height: number): Promise<void>;
  /** Fills the phone: nothing more can be stored. */
  fill(): Promise<void>;
  /** From now on the user refuses these permissions. */
  refuse(...what: Permission[]): Promise<void>;
  /** Grants a permission in the system's settings. */
  permit(what: Permission): Promise<void>;
  /** Puts the app into the background. */
  leave(): Promise<void>;
  comeBack(): Promise<void>;
  /** Swipes the app away. Android can let it run on without a window. */
  sweepAway(): Promise<void>;
  /** Opens the app again while it still runs, with or without a link. */
  openWindow(link?: string): Promise<void>;
  /** Android only: a telephone call, which takes all sound. An iPhone mutes rooms by itself. */
  telephone(isTalking: boolean): Promise<void>;
  /** Taps a notice of the phone, found by its title or text. */
  tapNotice(what: string): Promise<void>;
  /** Ends the app and starts it again. */
  restart(): Promise<void>;
  /** Presses the back key `times` times, half a second apart. */
  pressBack(times?: number): Promise<void>;
  /** Opens a link, as another app does. */
  openLink(address: string): Promise<void>;
  /** Waits until at least so many people are seen on video. */
  seeVideos(least: number): Promise<void>;
  look(): Promise<{
    /** The text of the last field. */
    field?: string;
    /** What the user has allowed. */
    allowed: Permission[];
    /** Whether the screen stays on. */
    isAwake: boolean;
    /** Whether the phone shows that the app runs. */
    isInBar: boolean;
    /** Whether its timers run in the background. */
    hasTimers: boolean;
    hasFoundPlace: boolean;
    /** Whether the phone's sound is set up for a call. */
    hasMicrophone: boolean;
    output: 'headphones' | 'loudspeaker' | 'earpiece';
    /** Addresses that the app had other apps open, or "the settings". */
    openedOutside: string[];
    /** Whether the web page has a history to go back in. Undefined while it loads. */
    hasPagesBehind?: boolean;
    /** Whether the microphone and the camera are open. */
    isHeard: boolean;
    isSeen: boolean;
    /**
     * What the filter does with the camera's picture: its strengths in their order, and whether the face wears a
     * sticker.
     */
    painted?: { strengths: number[]; isWorn: boolean };
  }>;
  /** Texts that can't be read where they are, within so many milliseconds. */
  readFor(ms: number): Promise<string[]>;
  /** Writes a screenshot into a PNG file. `GLASS=414x896x3` before the command: as on another phone. */
  shot(file: string): Promise<void>;
  /** Opens a share of all pages by their routes. Returns those that fail. */
  openPages(share: number, shares: number): Promise<string[]>;
}

export function lengthenNames({ people }: Services['world'], except: string) {
  for (const person of people.values()) if (person.nick !== except) person.nick += '爱吃小龙虾的猫';
}

interface Tools {
  /** Own stand-in servers of the test. */
  services: Services;
  /** A phone on which the app has just started, with or without a link. `lab` opens a page of src/page/lab. */
  take(system: System, page?: { lab: string; as: string; link?: string }): Phone;
}

/** A test with phones. It fails by an uncaught error in an app. */
export const test = plain.extend<Tools>({
  services: async ({ task: _ }, use) => {
    const services = await ownServices({ port: 0 });
    fillStage(services.world);
    await use(services);
    await services.server.close();
  },
  take: async ({ services }, use) => {
    const ends: (() => void)[] = [];
    await use((system, page) => {
      const disk = mkdtempSync(`${tmpdir()}/phone-`);
      const scripts = `${BUILD}/app/_expo/static/js/${system}`;
      const { phone, end } = turnOn({
        ...process.env,
        OS: system,
        PORT: String(services.port),
        DISK: disk,
        BUILD,
        BUNDLE: `${scripts}/${readdirSync(scripts)[0]}`,
        PAGE: page && String(new URLSearchParams(page)),
      });
      ends.push(() => {
        end();
        rmSync(disk, { recursive: true, force: true });
      });
      return phone;
    });
    for (const end of ends) end();
  },
});

interface Answer {
  answer?: unknown;
  wrong: string[];
}

/** Runs the app in its own process, which performs one function after another. */
function turnOn(env: NodeJS.ProcessEnv) {
  let app: ChildProcess;
  const waiting: ((answer: Answer) => void)[] = [];
  const start = (page?: string) => {
    app = fork('e2e/phone/hand.mjs', { execArgv: [], serialization: 'advanced', env: { ...env, PAGE: page } });
    app.on('message', (answer: Answer) => waiting.shift()?.(answer));
    app.on('exit', () => {
      for (const hear of waiting.splice(0)) hear({ wrong: ['The app has died'] });
    });
  };
  const restart = async () => {
    const end = once(app, 'exit');
    app.disconnect();
    await end;
    start();
  };
  const ask = (way: string, args: unknown[]) =>
    new Promise((done, fail) => {
      waiting.push(({ answer, wrong }) => (wrong.length ? fail(new Error(wrong.join('\n'))) : done(answer)));
      app.send({ way, args });
    });
  start(env.PAGE);
  const phone = new Proxy({ restart } as Phone, {
    get: (own, way: string) => (way in own ? own[way as keyof Phone] : (...args: unknown[]) => ask(way, args)),
  });
  return { phone, end: () => app.kill() };
}
