import { addNetworkStateListener, getNetworkStateAsync, type NetworkState, NetworkStateType } from 'expo-network';

export type Connection = 'wifi' | 'mobile' | 'none';

export interface Connectivity {
  current(): Promise<Connection>;
  /** The result ends it. */
  onChange(listener: (connection: Connection) => void): () => void;
}

function connectionOf({ isConnected, type }: NetworkState): Connection {
  if (!isConnected) return 'none';
  return type === NetworkStateType.CELLULAR ? 'mobile' : 'wifi';
}

export const connectivity: Connectivity = {
  current: async () => connectionOf(await getNetworkStateAsync()),
  onChange(listener) {
    const listening = addNetworkStateListener((state) => listener(connectionOf(state)));
    return () => listening.remove();
  },
};
