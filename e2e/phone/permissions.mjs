import { error } from './engine.mjs';
import { memoryOf } from './modules/memory.mjs';
import { isIos } from './sources.mjs';

/** The permissions of the app. The user grants all that aren't `refused`. */
const said = memoryOf('permissions');
export const refused = new Set();

const KINDS = [
  [/camera/i, 'camera'],
  [/microphone|record/i, 'microphone'],
  [/location|foreground/i, 'location'],
  [/notification/i, 'notifications'],
  [/media|storage/i, 'album'],
];
/** The kind that is meant by the name of a module, a function or an Android permission. */
export const kindOf = (name) => KINDS.find(([sign]) => sign.test(name))?.[1];

export const isAllowed = (kind) => said[kind] === 'yes';
export const allowed = () => Object.keys(said).filter(isAllowed);
/** An iPhone asks once, Android twice. Afterwards only the system's settings can grant it. */
export const canAsk = (kind) => (isIos ? !said[kind] : said[kind] !== 'never');

let cover = () => {};
/** Called when a dialog of the system covers the app, and when it is gone. */
export const onCover = (hear) => {
  cover = hear;
};

let open = 0;
/** Whether the system waits for the user's answer. */
export const isAsking = () => open > 0;

/** The system's own question. */
export async function ask(kind) {
  if (isAllowed(kind) || !canAsk(kind)) return;
  if (!open++) cover(true);
  await new Promise((done) => setTimeout(done, 300)); // time to read the question
  if (!--open) cover(false);
  const no = said[kind] ? 'never' : 'no';
  said[kind] = refused.has(kind) ? no : 'yes';
}

/** In the system's settings. */
export const permit = (kind) => {
  said[kind] = 'yes';
};

/** For modules that need a permission but don't ask for it. */
export function demand(kind) {
  if (!isAllowed(kind)) throw error(`The app has no permission for the ${kind}`);
}

/** Expo's answer. */
export const answerOf = (kind) => ({
  status: said[kind] ? (isAllowed(kind) ? 'granted' : 'denied') : 'undetermined',
  granted: isAllowed(kind),
  canAskAgain: canAsk(kind),
  expires: 'never',
});
