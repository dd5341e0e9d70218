import { useEffect, useRef, useState } from 'react';
import { useEvent } from '#/base/controller';
import { isOffline } from '#/platform/device/is_offline';

/** Whether there is a network. A tap on the `NoNetworkPage` has every web page look again. */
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
    return () => {
      isShown.current = false;
    };
  }, []);
  return isOnline;
}
