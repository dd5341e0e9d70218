import { android } from './android';

/** Where the phone is. Expo's library would ask Google's services, which few phones in China have. */
export const currentPlace = () => android.findPlace();
