import { android } from './android';

/** Expo's library needs Google's services, which few phones in China have. */
export const currentPlace = () => android.findPlace();
