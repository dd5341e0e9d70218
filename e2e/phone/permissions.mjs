import { error } from './engine.mjs';
import { memoryOf } from './modules/memory.mjs';
import { isIos } from './sources.mjs';

/** What the phone's user allows the app: whatever it asks him for, unless he refuses it. */
const said = memoryOf('permissions');
export const refused = new Set();

const KINDS = [
  [/camera/i, 'camera'],
  [/microphone|record/i, 'microphone'],
  [/location|foreground/i, 'location'],
  [/notification/i, 'notifications'],
  [/media|storage/i, 'album'],
];
/** As a module, a function of it or a permission of Android's names it. */
export const kindOf = (name) => KINDS.find(([sign]) => sign.test(name))?.[1];

export const isAllowed = (kind) => said[kind] === 'yes';
export const allowed = () => Object.keys(said).filter(isAllowed);
/** An iPhone asks once, Android twice. Then only the system's settings help. */
export const canAsk = (kind) => (isIos ? !said[kind] : said[kind] !== 'never');

let cover = () => {};
/** Hears whether something of the system's lies over the app. */
export const onCover = (hear) => {
  cover = hear;
};

let open = 0;
/** Whether the system waits for his answer. */
export const isAsking = () => open > 0;

/** The system's own question. */
export async function ask(kind) {
  if (isAllowed(kind) || !canAsk(kind)) return;
  if (!open++) cover(true);
  await new Promise((done) => setTimeout(done, 300)); // he reads it
  if (!--open) cover(false);
  const no = said[kind] ? 'never' : 'no';
  said[kind] = refused.has(kind) ? no : 'yes';
}

/** In the system's settings. */
export const permit = (kind) => {
  said[kind] = 'yes';
};

/** What modules do that don't ask by themselves. */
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
