import { within } from '#/utils/within';

/** Milliseconds after which nothing waits any more, whatever page it is that opens. */
const PATIENCE = 3000;

/** So long the pictures have the line for themselves. */
const PICTURES = 1000;

let shown = () => {};
const firstView = new Promise<void>((done) => {
  shown = done;
});
const pictures = firstView.then(() => new Promise((done) => setTimeout(done, PICTURES)));

/** The home page shows its first people, and asks for their pictures. */
export const firstViewShown = () => shown();

export const untilFirstView = () => within(PATIENCE, firstView);

/** For what nobody looks at yet: a phone has few connections to a server, and these are for what he waits for. */
export const afterFirstView = () => within(PATIENCE, pictures);
