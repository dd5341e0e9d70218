import { expect, test, vi } from 'vitest';
import { setGlass } from '#/base/frame_size';
import * as android from './keyboard_events.android.ts';
import * as iphone from './keyboard_events.ts';

vi.mock('#/base/frame_size', () => vi.importActual('../frame_size.ts'));
vi.mock('react-native-safe-area-context', () => ({
  initialWindowMetrics: { frame: { width: 667, height: 667 }, insets: { top: 0, bottom: 0 } },
}));

test.each([android, iphone])(
  'the keyboard of a phone that was folded since the start covers no field',
  ({ heightOf }) => {
    const keyboard = { height: 300, width: 300, screenX: 0, screenY: 500 };
    setGlass({ width: 667, height: 667 });
    expect(heightOf(keyboard)).toBe(300);
    setGlass({ width: 300, height: 800 }); // the app was 375 wide, and is shown smaller
    expect(heightOf(keyboard)).toBe(375);
  },
);
