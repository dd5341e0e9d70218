import { provideMethods } from '#/platform/channel';

// Browsers can't prevent screenshots.
provideMethods('com.tesmar.morva/device', () => ({
  guardCaptureScreen: () => false,
  unGuardCaptureScreen: () => false,
}));
