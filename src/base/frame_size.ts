import { Dimensions } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';

interface Size {
  width: number;
  height: number;
}

/** The size of the phone's whole screen. */
let glass: Size = initialWindowMetrics?.frame ?? Dimensions.get('window');

/** In points: what is wider is a tablet, or a phone that is folded open. */
const WIDEST = 500;

/** How much of a window's width the app takes: all of a phone's, and elsewhere what gives it the shape of one. */
const widthIn = ({ width, height }: Size) => (width > WIDEST ? Math.min(width, (height * 375) / 667) : width);

/**
 * The part of the glass that the app has, with the heights of the bars at its ends. `AppFrame` follows as they change.
 */
export function frameSize() {
  const { top, bottom } = initialWindowMetrics?.insets ?? { top: 0, bottom: 0 };
  return { width: widthIn(glass), height: glass.height, top, bottom };
}

const firstWidth = widthIn(glass);

/** How many of the window's points one of the app's has: more or fewer than one after a phone has been unfolded or folded. */
export function pointSize(size = glass): number {
  const width = widthIn(size);
  return Math.abs(width - firstWidth) < 1 ? 1 : width / firstWidth; // phones tell the same width with other decimals
}

export const setGlass = (size: Size) => {
  glass = size;
};

/** Where the frame begins, in the window's points. */
export const frameLeft = () => (glass.width - widthIn(glass)) / 2;
export const frameTop = () => 0;
