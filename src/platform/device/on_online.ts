import { connectivity } from './connectivity';

/** Each time the phone tells that there is a network, also if there was one before. The result ends it. */
export const onOnline = (listener: () => unknown) =>
  connectivity.onChange((connection) => void (connection !== 'none' && listener()));
