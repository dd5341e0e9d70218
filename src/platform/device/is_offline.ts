import { connectivity } from './connectivity';

/** Whether the phone has no network. False if that isn't known. */
export const isOffline = async () => (await connectivity.current().catch(() => 'wifi')) === 'none';
