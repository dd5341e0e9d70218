import type { Connection, Connectivity } from './connectivity';

const current = (): Connection => (navigator.onLine ? 'wifi' : 'none');

export const connectivity: Connectivity = {
  current: async () => current(),
  onChange(listener) {
    const tell = () => listener(current());
    addEventListener('online', tell);
    addEventListener('offline', tell);
    return () => {
      removeEventListener('online', tell);
      removeEventListener('offline', tell);
    };
  },
};
