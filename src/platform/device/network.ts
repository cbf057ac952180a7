import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';

export interface NetworkStatus {
  /** The value is null as long as the device does not know. */
  isConnected: boolean | null;
}

/** Reports the present status soon after the call, then each change, until the returned function is called. */
export function onNetworkStatus(listener: (status: NetworkStatus) => void): () => void {
  let wantsPresent = true;
  const report = ({ isConnected }: NetworkState) => {
    wantsPresent = false;
    listener({ isConnected: isConnected ?? null });
  };
  const subscription = addNetworkStateListener(report);
  getNetworkStateAsync().then(
    (present) => wantsPresent && report(present),
    (error) => debug.error('The network status could not be read', error),
  );
  return () => {
    wantsPresent = false;
    subscription.remove();
  };
}
