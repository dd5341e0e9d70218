import { Accuracy, getCurrentPositionAsync } from 'expo-location';

export interface Place {
  longitude: number;
  latitude: number;
}

/** Where the phone is. Ask for the permission first. */
export async function currentPlace(): Promise<Place> {
  const { coords } = await getCurrentPositionAsync({ accuracy: Accuracy.Balanced });
  return { longitude: coords.longitude, latitude: coords.latitude };
}
