import { within } from '#/utils/within';

/** Nothing waits for the first view for longer than this (ms). */
const PATIENCE = 3000;

/** How long the pictures of the first view load without other requests beside them (ms). */
const PICTURES = 1000;

let shown = () => {};
const firstView = new Promise<void>((done) => {
  shown = done;
});
const pictures = firstView.then(() => new Promise((done) => setTimeout(done, PICTURES)));

/** Called when the home page shows its first people, and loads their pictures. */
export const firstViewShown = () => shown();

export const untilFirstView = () => within(PATIENCE, firstView);

/** For what isn't on screen yet: a phone has few connections to a server, and the first view needs them. */
export const afterFirstView = () => within(PATIENCE, pictures);
