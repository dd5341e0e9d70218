import type { ImageSourcePropType } from 'react-native';

const names = new Set(['images/stand_in.png']);

export const files = (name: string): string | undefined => (names.has(name) ? `/${name}` : undefined);

export function pictures(name: string): ImageSourcePropType | undefined {
  const uri = files(name);
  return uri ? { uri } : undefined;
}
