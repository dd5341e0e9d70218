import { type Json, text } from '#/base/record';
import type { CallBack } from '#/platform/channel';
import { closeWebView } from '#/plugins/web_launcher/web_launcher';
import { jsBridge } from './js_bridge';
import { WebHost } from './web_host';

/** For the page in the phone's native web view: it can send messages but gets no answers. */
const host = new WebHost({
  page: () => null,
  route: {
    close() {
      void closeWebView();
      return true;
    },
  },
});

export const hearLaunchedPage: CallBack = async (method, args) => {
  if (method !== 'javascriptChannelMessage') return;
  const { message, origin } = args as Json;
  await jsBridge.jsCallBack(text('').read(message), text('').read(origin ?? ''), host);
};
