import type { RefObject } from 'react';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { WebPage, type WebPageHandle, type WebPageProps } from '#/base/views/web_page';
import { NoNetworkPage } from '#/components/no_network_page';
import { jsBridge } from './bridge/js_bridge';
import { WebHost, type WebHostOptions } from './bridge/web_host';
import { useOnline } from './use_online';

interface BridgedPageProps extends Omit<WebHostOptions, 'route' | 'page'> {
  url: string;
  page: RefObject<WebPageHandle | null>;
  /** For a page that floats over a room. */
  isSmall?: boolean;
}

/** A web page that can talk to the app. */
export function BridgedPage({ url, page, isSmall, ...options }: BridgedPageProps) {
  const route = useRoute();
  const host = useModel(() => new WebHost({ ...options, route, page: () => page.current }));
  if (!useOnline()) return <NoNetworkPage isSmall={isSmall} />;
  const channels: WebPageProps['channels'] = {
    [jsBridge.channelName]: (said, origin) => void jsBridge.jsCallBack(said, origin, host),
  };
  // Going back ends at this address.
  const forgetWayHere = (address: string) => {
    if (address === url || address === 'about:blank') page.current?.forgetHistory();
  };
  return <WebPage ref={page} url={url} channels={channels} onLoaded={forgetWayHere} isSmall={isSmall} />;
}
