import type { Place } from './location';

export function currentPlace(): Promise<Place> {
  return new Promise((done, fail) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => done({ longitude: coords.longitude, latitude: coords.latitude }),
      fail,
      { timeout: 10_000 },
    ),
  );
}
