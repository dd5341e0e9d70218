import { useEffect, useRef, useState } from 'react';
import { useEvent } from '#/base/controller';
import { isOffline } from '#/platform/device/is_offline';
import { onOnline } from '#/platform/device/on_online';

/**
 * Whether there is a network for a page that opens. It looks again once there is one, or at a tap on any `NoNetworkPage`.
 * A page that is open stays, whatever becomes of the network: its reader may be writing there.
 */
export function useOnline(): boolean {
  const [isOnline, setOnline] = useState(true);
  const isShown = useRef(true);
  const look = async ({ opens = false } = {}) => {
    const isOff = await isOffline();
    if (isShown.current && (opens || !isOff)) setOnline(!isOff);
  };
  useEvent('refresh-webview-page', () => void look());
  // biome-ignore lint/correctness/useExhaustiveDependencies: looks once by itself
  useEffect(() => {
    isShown.current = true;
    void look({ opens: true });
    const stop = onOnline(look);
    return () => {
      stop();
      isShown.current = false;
    };
  }, []);
  return isOnline;
}
