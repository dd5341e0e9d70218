const PHONE = { width: 390, height: 844 };

/** A phone's browser gives the app its whole window, a desktop's shows it in a phone-sized frame. */
export function frameSize() {
  const { innerWidth: width, innerHeight: height } = globalThis.window ?? { innerWidth: 375, innerHeight: 667 };
  const phone = width <= 500;
  return {
    width: phone ? width : PHONE.width,
    height: phone ? height : Math.min(height, PHONE.height),
    top: 0,
    bottom: 0,
  };
}
