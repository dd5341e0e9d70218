import { useEffect, useState } from 'react';
import { useEvent } from '#/base/controller';
import { isOffline } from '#/platform/device/is_offline';

/** Whether there is a network: looks when a web page opens, and if there was none, at each tap on `NoNetworkPage`. */
export function useOnline(): boolean {
  const [isOnline, setOnline] = useState(true);
  const look = async () => setOnline(!(await isOffline()));
  useEvent('refresh-webview-page', () => isOnline || look());
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => void look(), []);
  return isOnline;
}
