import { allowScreenCaptureAsync, preventScreenCaptureAsync } from 'expo-screen-capture';
import { provideMethods } from '#/platform/channel';

const done = async (work: Promise<void>) => {
  await work;
  return true;
};

provideMethods('com.tesmar.morva/device', () => ({
  guardCaptureScreen: () => done(preventScreenCaptureAsync()),
  unGuardCaptureScreen: () => done(allowScreenCaptureAsync()),
}));
