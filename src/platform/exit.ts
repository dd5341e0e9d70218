import { BackHandler } from 'react-native';

/** Leaves the app, which only Android lets an app do itself. */
export const exitApp = () => BackHandler.exitApp();
