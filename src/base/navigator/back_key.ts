import { BackHandler } from 'react-native';

/** Android's back key and back gesture. Where nothing is left to close, the system leaves the app. */
export function listenToBackKey(back: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => back()); // without its event
  return () => subscription.remove();
}
