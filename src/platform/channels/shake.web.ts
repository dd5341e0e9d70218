import { shaking } from './shaking';

export function onShake(listener: () => void): () => void {
  const take = shaking(9.81, listener);
  const measure = ({ accelerationIncludingGravity: measured }: DeviceMotionEvent) =>
    take(measured?.x ?? 0, measured?.y ?? 0, measured?.z ?? 0);
  addEventListener('devicemotion', measure);
  return () => removeEventListener('devicemotion', measure);
}
