import { useEffect, useRef, useState } from 'react';
import { useEvent } from '#/base/controller';
import { connectivity } from '#/platform/device/connectivity';
import { isOffline } from '#/platform/device/is_offline';

/** Whether there is a network for a page that opens. It looks again once there is one, or at a tap on the `NoNetworkPage`. */
export function useOnline(): boolean {
  const [isOnline, setOnline] = useState(true);
  const isShown = useRef(true);
  const look = async () => {
    const isOff = await isOffline();
    if (isShown.current) setOnline(!isOff);
  };
  useEvent('refresh-webview-page', () => void look());
  // biome-ignore lint/correctness/useExhaustiveDependencies: looks once by itself
  useEffect(() => {
    isShown.current = true;
    void look();
    const stop = connectivity.onChange((connection) => void (connection !== 'none' && look()));
    return () => {
      stop();
      isShown.current = false;
    };
  }, []);
  return isOnline;
}
