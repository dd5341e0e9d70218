import {
  applicationId,
  applicationName,
  getAndroidId,
  nativeApplicationVersion,
  nativeBuildVersion,
} from 'expo-application';
import { manufacturer, modelId, modelName, osVersion, platformApiLevel } from 'expo-device';
import { Platform } from 'react-native';

export interface AppFacts {
  name: string;
  id: string;
  version: string;
  build: string;
}

export interface DeviceFacts {
  manufacturer: string;
  /** An iPhone's as the system names it: "iPhone14,2". */
  model: string;
  systemVersion: string;
  /** Of Android; 0 elsewhere. */
  sdkLevel: number;
  /** Android's id of the device for this app; empty elsewhere. */
  androidId: string;
}

export const appFacts = (): AppFacts => ({
  name: applicationName ?? '',
  id: applicationId ?? '',
  version: nativeApplicationVersion ?? '',
  build: nativeBuildVersion ?? '',
});

export const deviceFacts = (): DeviceFacts => ({
  manufacturer: manufacturer ?? '',
  model: modelId ?? modelName ?? '',
  systemVersion: osVersion ?? '',
  sdkLevel: platformApiLevel ?? 0,
  androidId: Platform.OS === 'android' ? getAndroidId() : '',
});
