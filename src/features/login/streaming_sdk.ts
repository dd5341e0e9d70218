/*
 * Starts the streaming engine with the app's id and sign, tunes it, and tells it who the user is.
 * A start first shuts down an engine that runs already; only after the code OK does it mark the
 * engine as running, begin the configuration in the background and set the video format. The
 * configuration waits for the remote settings, so it can end long after the start has returned its
 * code.
 */
import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { OK, type VideoConfig } from '#/platform/stream/types';

const DEFAULTS = ['room_retry_time=70', 'av_retry_time=70'];
const VIDEO: VideoConfig = {
  capture: { width: 270, height: 480 },
  encode: { width: 270, height: 480 },
  fps: 15,
  bitrate: 400_000,
};

let isRunning = false;

/** Starts the streaming engine, again if it runs already. Gives its code: 0 for success, -1 if it throws. */
export async function initZegoSdk(): Promise<number> {
  Logger.info('start to init zego sdk');
  try {
    // A failed shutdown is only logged inside `uninit`, so the new start is tried all the same.
    if (isRunning) await uninit();
    const { appId, appSign } = settings.stream;
    const code = await streamEngine.init({ appId, appSign });
    if (code !== OK) {
      Logger.warning(`init zego sdk failed with code: ${code}`);
      return code;
    }
    Logger.info(`init zego sdk succeed with code: ${code}`);
    isRunning = true;
    // Not awaited, so that neither the video format nor the caller waits for the remote settings.
    void configure();
    streamEngine.publisher.setVideoConfig(VIDEO);
    return OK;
  } catch (error) {
    Logger.error(`init zego sdk failed with ${error}`);
    return -1;
  }
}

async function uninit() {
  Logger.info('uninit zego sdk first');
  await streamEngine.uninit().catch((error) => Logger.warning(`uninit zego sdk first failed with ${error}`));
}

/** Waits for the remote configuration, whose settings replace all defaults. */
async function configure() {
  const config = DorvZTConfigManager.instance;
  await config.beforeLogonTold;
  const told = config.zegoInitConfig;
  // An empty list gives both defaults, while a list of one entry sends that one alone. The entries
  // go one after another, and a rejected one does not keep the next from being sent.
  for (const entry of told.length ? told : DEFAULTS) {
    Logger.info(`ZegoLiveRoomPlugin.setConfig(${entry})`);
    await streamEngine
      .setConfig(entry)
      .catch((error) => Logger.error(`ZegoLiveRoomPlugin.setConfig(${entry}) failed with ${error}`));
  }
}

/** From now on, rooms are entered as this user. */
export async function setZegoUser({ id, nick }: UserInfo): Promise<boolean> {
  Logger.info(`set zego user id: ${id} name: ${nick}`);
  // A rejected call counts as not set, so the caller gets false instead of an exception.
  const isSet = await streamEngine.setUser(String(id), nick).catch(() => false);
  if (!isSet) Logger.warning('set zego user failed');
  return isSet;
}
