const PHONE = { width: 390, height: 844 };
const MARGIN = 24;

const inPhone = () => globalThis.window === undefined || window.innerWidth <= 500;

/** A phone's browser gives the app its whole window, a desktop's shows it in a phone-sized frame. */
export function frameSize() {
  const { innerWidth: width, innerHeight: height } = globalThis.window ?? { innerWidth: 375, innerHeight: 667 };
  const size = inPhone() ? { width, height } : { ...PHONE, height: Math.min(height - 2 * MARGIN, PHONE.height) };
  return { ...size, top: 0, bottom: 0 };
}

/** Where the frame begins, in the window's points. */
export const frameLeft = () => (inPhone() ? 0 : (window.innerWidth - PHONE.width) / 2);
export const frameTop = () => (inPhone() ? 0 : (window.innerHeight - frameSize().height) / 2);

/** How many of the window's points one of the app's has. */
export const pointSize = () => 1;
