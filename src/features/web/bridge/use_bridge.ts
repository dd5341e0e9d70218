import type { RefObject } from 'react';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import type { WebPageHandle, WebPageProps } from '#/base/views/web_page';
import { jsBridge } from './js_bridge';
import { WebHost, type WebHostOptions } from './web_host';

type Options = Omit<WebHostOptions, 'route' | 'page'>;

/** Lets a web page speak to the app: `<WebPage ref={page} channels={useBridge(page).channels} … />`. */
export function useBridge(page: RefObject<WebPageHandle | null>, options: Options = {}) {
  const route = useRoute();
  const host = useModel(() => new WebHost({ ...options, route, page: () => page.current }));
  const channels: WebPageProps['channels'] = {
    [jsBridge.channelName]: (said, origin) => void jsBridge.jsCallBack(said, origin, host),
  };
  return { host, channels };
}
