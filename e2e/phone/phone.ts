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

/** What the user of a phone does, and what he sees: words, or what is labelled so. Each waits for what it needs. */
export interface Phone {
  see(what: string | RegExp): Promise<void>;
  miss(what: string | RegExp): Promise<void>;
  /** `ms`: how long the finger stays. */
  tap(what: string | RegExp, ms?: number): Promise<void>;
  /** Types into the last field in sight, which he empties first. */
  write(text: string): Promise<void>;
  /** It covers so much of the screen, and lifts the field above it, or the page of the web that is open. */
  raiseKeyboard(height: number): Promise<void>;
  /** With films of his own, say: nothing more can be stored. */
  fill(): Promise<void>;
  /** From now on he says no where the system asks him, which it does as the app wants something. */
  refuse(...what: Permission[]): Promise<void>;
  /** In the system's settings. */
  permit(what: Permission): Promise<void>;
  /** Looks at something else on his phone. */
  leave(): Promise<void>;
  comeBack(): Promise<void>;
  /** Swipes the app away. An Android may let it run on without a window. */
  sweepAway(): Promise<void>;
  /** Opens it again where it still runs, perhaps by a link. */
  openWindow(link?: string): Promise<void>;
  /** With an Android: it gives all sound to that. An iPhone silences a room by itself, in both directions. */
  telephone(isTalking: boolean): Promise<void>;
  /** In the phone's bar, by its title or its text. */
  tapNotice(what: string): Promise<void>;
  /** Ends the app and starts it anew, as its user finds it. */
  restart(): Promise<void>;
  /** So many times, half a second apart. */
  pressBack(times?: number): Promise<void>;
  /** As if another app had the phone open it. */
  openLink(address: string): Promise<void>;
  /** At least so many people, each with a picture. */
  seeVideos(least: number): Promise<void>;
  look(): Promise<{
    /** What the last field holds. */
    field?: string;
    /** What the user has allowed. */
    allowed: Permission[];
    /** The screen stays on. */
    isAwake: boolean;
    /** The phone's bar says that the app runs. */
    isInBar: boolean;
    /** … and its timers go on in the background. */
    hasTimers: boolean;
    hasFoundPlace: boolean;
    /** The phone's sound is that of a call, and no other sound of the app has changed that. */
    hasMicrophone: boolean;
    output: 'headphones' | 'loudspeaker' | 'earpiece';
    /** Addresses that the app had other apps open, or "the settings". */
    openedOutside: string[];
    /** Where the back key can lead within a page of the web. Nothing while that loads. */
    hasPagesBehind?: boolean;
    /** The microphone is open, and the camera. */
    isHeard: boolean;
    isSeen: boolean;
    /** What the filter does with the camera's picture: its strengths in their order, and whether his face wears a sticker. */
    painted?: { strengths: number[]; isWorn: boolean };
  }>;
  /** What he can't read where it stands, within so many milliseconds. */
  readFor(ms: number): Promise<string[]>;
  /** A picture of what he sees, into a PNG file. `GLASS=414x896x3` before the command: as on another phone. */
  shot(file: string): Promise<void>;
  /** Opens a share of all pages by their routes, and gives those that fail. */
  openPages(share: number, shares: number): Promise<string[]>;
}

export function lengthenNames({ people }: Services['world'], except: string) {
  for (const person of people.values()) if (person.nick !== except) person.nick += '爱吃小龙虾的猫';
}

interface Tools {
  /** Stand-in servers of the test's own. */
  services: Services;
  /**
   * Somebody's phone, with the app just started: by a link, or without one. `lab` opens a page of src/page/lab.
   */
  take(system: System, page?: { lab: string; as: string; link?: string }): Phone;
}

/** A test that takes phones into its hands. An error that nobody caught in an app fails it. */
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

/** The app runs in a process of its own, which takes each way in turn and answers. */
function turnOn(env: NodeJS.ProcessEnv) {
  let app: ChildProcess;
  const waiting: ((answer: Answer) => void)[] = [];
  const start = (env: NodeJS.ProcessEnv) => {
    app = fork('e2e/phone/hand.mjs', { execArgv: [], serialization: 'advanced', env });
    app.on('message', (answer: Answer) => waiting.shift()?.(answer));
    app.on('exit', () => {
      for (const hear of waiting.splice(0)) hear({ wrong: ['The app has died'] });
    });
  };
  const restart = async () => {
    const end = once(app, 'exit');
    app.disconnect();
    await end;
    start({ ...env, PAGE: undefined });
  };
  const ask = (way: string, args: unknown[]) =>
    new Promise((done, fail) => {
      waiting.push(({ answer, wrong }) => (wrong.length ? fail(new Error(wrong.join('\n'))) : done(answer)));
      app.send({ way, args });
    });
  start(env);
  const phone = new Proxy({ restart } as Phone, {
    get: (own, way: string) => (way in own ? own[way as keyof Phone] : (...args: unknown[]) => ask(way, args)),
  });
  return { phone, end: () => app.kill() };
}
