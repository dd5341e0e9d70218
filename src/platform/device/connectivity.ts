import { addNetworkStateListener, getNetworkStateAsync, type NetworkState, NetworkStateType } from 'expo-network';
import { AppState } from 'react-native';

export type Connection = 'wifi' | 'mobile' | 'none';

export interface Connectivity {
  current(): Promise<Connection>;
  /**
   * Also called when the app comes to the front, since phones cut the connections of apps in the background without notice.
   * The result ends it.
   */
  onChange(listener: (connection: Connection) => void): () => void;
}

function connectionOf({ isConnected, type }: NetworkState): Connection {
  if (!isConnected) return 'none';
  return type === NetworkStateType.CELLULAR ? 'mobile' : 'wifi';
}

export const connectivity: Connectivity = {
  current: async () => connectionOf(await getNetworkStateAsync()),
  onChange(listener) {
    let isOver = false;
    const tell = (state: NetworkState) => isOver || listener(connectionOf(state));
    const listening = addNetworkStateListener(tell);
    const returning = AppState.addEventListener('change', (state) => {
      if (state === 'active') getNetworkStateAsync().then(tell, () => {}); // it isn't always known
    });
    return () => {
      isOver = true;
      listening.remove();
      returning.remove();
    };
  },
};
