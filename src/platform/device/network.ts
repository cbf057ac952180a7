import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';

export interface NetworkStatus {
  /** The value is null as long as the device does not know. */
  isConnected: boolean | null;
}

/** Reports the current status, and then each change, until the returned function is called. */
export function onNetworkStatus(listener: (status: NetworkStatus) => void): () => void {
  let needsInitialStatus = true;
  const report = ({ isConnected }: NetworkState) => {
    needsInitialStatus = false;
    listener({ isConnected: isConnected ?? null });
  };
  const subscription = addNetworkStateListener(report);
  getNetworkStateAsync().then(
    (status) => needsInitialStatus && report(status),
    (error) => debug.error('The network status could not be read', error),
  );
  return () => {
    needsInitialStatus = false;
    subscription.remove();
  };
}
