import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { attribution, type InstallData } from '#/platform/vendor/attribution';
import { attempt } from '#/utils/attempt';
import { router } from './router';

const LONGEST_WAIT = 2500;

/** The link by which the app was installed, and links that open it later. */
export const OpenInstall = {
  /** What that link carried; empty until it is known. */
  installExtra: {} as Json,

  /** Waits for `LONGEST_WAIT` at most. Data that comes later is still stored. */
  async fetchInstallData() {
    if (!isListening) attribution.onWakeup(openLinkIn);
    isListening = true;
    const take = async () => {
      OpenInstall.installExtra = extractData(await attribution.installData());
    };
    await attempt('install data', take, LONGEST_WAIT);
  },

  /** Tells the service that the install has become a user. */
  reportRegister: () => attribution.reportRegister(),
};

let isListening = false;

function openLinkIn(data: InstallData) {
  try {
    const { link } = extractData(data);
    if (typeof link === 'string' && link.startsWith('quelvar')) router.arrive(link);
  } catch (error) {
    Logger.error(`openInstall, wakeup failed with ${error}`);
  }
}

/** The parameters of the link, and its channel. */
function extractData({ channelCode, bindData }: InstallData): Json {
  const bound: unknown = bindData ? JSON.parse(bindData) : {};
  if (bound !== null && !isMap(bound)) throw new TypeError('the link carried no record');
  return { ...bound, ...(channelCode && { channelCode }) };
}
