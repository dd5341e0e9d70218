import { useRef } from 'react';
import { showSheet } from '#/base/navigation';
import { screen, w } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { WebPage, type WebPageHandle } from '#/base/views/web_page';
import { useBridge } from '#/control/web_bridge/use_bridge';

/** Shows a page of the web over the lower part of a room. `height`: in design units, where the page has one. */
export const showHalfPage = (url: string, height = 0) => void showSheet(<HalfPage url={url} height={height} />);

function HalfPage({ url, height }: { url: string; height: number }) {
  const page = useRef<WebPageHandle>(null);
  const { channels } = useBridge(page);
  return (
    <Panel style={{ height: height > 0 ? Math.min(w(height), screen.height) : screen.height * 0.72 }}>
      <WebPage ref={page} url={url} channels={channels} />
    </Panel>
  );
}
