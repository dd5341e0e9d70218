import type { RefObject } from 'react';
import { WebPage, type WebPageHandle } from '#/base/views/web_page';
import { NoNetworkPage } from '#/components/no_network_page';
import { useBridge } from './bridge/use_bridge';
import { useOnline } from './use_online';

interface BridgedPageProps {
  url: string;
  page: RefObject<WebPageHandle | null>;
  /** False for a page that closes nothing around itself. */
  canCloseWebView?: boolean;
  /** It floats over a room. */
  isSmall?: boolean;
}

/** A web page that can talk to the app; without a network, the word that there is none. */
export function BridgedPage({ url, page, canCloseWebView, isSmall }: BridgedPageProps) {
  const { channels } = useBridge(page, { canCloseWebView });
  if (!useOnline()) return <NoNetworkPage isSmall={isSmall} />;
  // The way back ends here, not at what was shown before.
  const forgetWayHere = (address: string) => {
    if (address === url || address === 'about:blank') page.current?.forgetHistory();
  };
  return <WebPage ref={page} url={url} channels={channels} onLoaded={forgetWayHere} isSmall={isSmall} />;
}
