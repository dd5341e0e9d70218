interface Size {
  width: number;
  height: number;
}

const MARGIN = 24;

/** A phone's browser gives the app its whole window, a desktop's shows it in a frame with the shape of a phone. */
export function frameIn({ width, height }: Size): Size {
  if (width <= 500) return { width, height };
  const length = Math.min(height - 2 * MARGIN, 844);
  return { width: Math.min(Math.floor((length * 375) / 667), 390), height: length }; // rows are told whole points
}

const glass = (): Size =>
  globalThis.window ? { width: window.innerWidth, height: window.innerHeight } : { width: 375, height: 667 };

const firstWidth = frameIn(glass()).width;

/** How many of the window's points one of the app's has: more or fewer than one after the frame's width has changed. */
export const pointSize = () => frameIn(glass()).width / firstWidth;

/** The frame in the app's points. */
export const frameSize = () => ({
  width: firstWidth,
  height: frameIn(glass()).height / pointSize(),
  top: 0,
  bottom: 0,
});

/** Where the frame begins, in the window's points. */
export const frameLeft = () => (glass().width - frameIn(glass()).width) / 2;
export const frameTop = () => (glass().height - frameIn(glass()).height) / 2;
