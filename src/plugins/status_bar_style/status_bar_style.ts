import { Logger } from '#/base/logger';
import { MethodChannel, PlatformError } from '#/platform/channel';

const channel = new MethodChannel('morva.channel.statusBarStyle');

/** The colour of the text in an iPhone's status bar. */
export const StatusBarStyle = {
  initBarStyle: () => set('initBarStyle'),
  setStatusBarStyle: () => set('setLightStyle'),
};

async function set(method: string) {
  try {
    await channel.invoke(method, { barStyle: 'dark' });
  } catch (error) {
    if (!(error instanceof PlatformError)) throw error;
    Logger.info(`the status bar stays as it is: ${error.message}`);
  }
}
