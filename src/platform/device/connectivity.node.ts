import type { Connectivity } from './connectivity';

/** Tests have a network of their own. */
export const connectivity: Connectivity = { current: async () => 'wifi', onChange: () => () => {} };
