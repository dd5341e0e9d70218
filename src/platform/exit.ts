import { BackHandler } from 'react-native';

/** Leaves the app. Only possible on Android. */
export const exitApp = () => BackHandler.exitApp();
