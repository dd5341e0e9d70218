import { Accelerometer } from 'expo-sensors';
import { shaking } from './shaking';

/** Calls back when the phone is shaken. The result ends it. */
export function onShake(listener: () => void): () => void {
  const take = shaking(1, listener);
  Accelerometer.setUpdateInterval(100);
  const measuring = Accelerometer.addListener(({ x, y, z }) => take(x, y, z));
  return () => measuring.remove();
}
