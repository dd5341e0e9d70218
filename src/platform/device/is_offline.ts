import { connectivity } from './connectivity';

/** Whether the phone has no network. One that can't tell is taken to have one. */
export const isOffline = async () => (await connectivity.current().catch(() => 'wifi')) === 'none';
