import type { Connection, Connectivity } from './connectivity';

const current = (): Connection => (navigator.onLine ? 'wifi' : 'none');

export const connectivity: Connectivity = {
  current: async () => current(),
  onChange(listener) {
    const tell = () => listener(current());
    const lookBack = () => void (document.visibilityState === 'visible' && tell());
    addEventListener('online', tell);
    addEventListener('offline', tell);
    document.addEventListener('visibilitychange', lookBack);
    return () => {
      removeEventListener('online', tell);
      removeEventListener('offline', tell);
      document.removeEventListener('visibilitychange', lookBack);
    };
  },
};
