import { useRef } from 'react';
import { showSheet } from '#/base/navigation';
import { screen } from '#/base/screen';
import { Panel } from '#/base/views/panel';
import { WebPage, type WebPageHandle } from '#/base/views/web_page';
import { useBridge } from '#/control/web_bridge/use_bridge';

/** Shows a page of the app's own site over the lower part of a room. */
export const showHalfPage = (url: string) => void showSheet(<HalfPage url={url} />);

function HalfPage({ url }: { url: string }) {
  const page = useRef<WebPageHandle>(null);
  const { channels } = useBridge(page);
  return (
    <Panel style={{ height: screen.height * 0.72 }}>
      <WebPage ref={page} url={url} channels={channels} />
    </Panel>
  );
}
