import { Logger } from '#/base/logger';
import type { CallBack } from '#/platform/channel';
import { canLaunch, type LaunchOptions, launch } from '#/plugins/web_launcher/web_launcher';

export const WebviewUtil = {
  /** Hears the page. The bridge of web pages does that; the start connects it. */
  callHandler: (async () => {}) as CallBack,

  /** Opens a web page in a view of the phone's own, outside the app's pages. */
  async launchURL(url: string, options?: LaunchOptions) {
    if (await canLaunch(url)) await launch(url, WebviewUtil.callHandler, options);
    else Logger.info(`Could not launch ${url}`);
  },
};
