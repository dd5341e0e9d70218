import type { ImageSourcePropType } from 'react-native';

const table: Record<string, () => number> = {
  'images/stand_in.png': () => require('../../public/images/stand_in.png'),
};

export const files = (name: string): number | undefined => table[name]?.();
export const pictures: (name: string) => ImageSourcePropType | undefined = files;
