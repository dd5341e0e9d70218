import { provideMethods } from '#/platform/channel';

// A browser's window can't be guarded.
provideMethods('com.tesmar.morva/device', () => ({
  guardCaptureScreen: () => false,
  unGuardCaptureScreen: () => false,
}));
