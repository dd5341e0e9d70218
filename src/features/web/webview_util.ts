import { Logger } from '#/base/logger';
import type { CallBack } from '#/platform/channel';
import { canLaunch, type LaunchOptions, launch } from '#/plugins/web_launcher/web_launcher';

export const WebviewUtil = {
  /** Receives the page's messages. Set at the start of the app. */
  callHandler: (async () => {}) as CallBack,

  /** Opens a web page in a view of the phone's own, outside the app's pages. */
  async launchURL(url: string, options?: LaunchOptions) {
    if (await canLaunch(url)) await launch(url, WebviewUtil.callHandler, options);
    else Logger.info(`Could not launch ${url}`);
  },
};
