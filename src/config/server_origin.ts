import Constants from 'expo-constants';

/** Where the stand-in server answers a phone: one port below the bundler's, on the same machine. */
export const serverOrigin = process.env.EXPO_PUBLIC_SERVER ?? besideBundler(Constants.expoConfig?.hostUri);

function besideBundler(hostUri = 'localhost:8081') {
  const { hostname, port } = new URL(`http://${hostUri}`);
  return `http://${hostname}:${Number(port) - 1}`;
}
