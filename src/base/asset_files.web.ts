import type { ImageSourcePropType } from 'react-native';
import { files, pictures } from '#/base/asset_names';

const known = new Set(files.trim().split('\n'));

const sources = new Map<string, ImageSourcePropType>(
  pictures
    .trim()
    .split('\n')
    .map((line) => {
      const [name, width, height, scale] = line.split(' ');
      const uri = `/images/${name}${scale === '1' ? '' : `@${scale}x`}.png`;
      return [`images/${name}.png`, { uri, width: Number(width), height: Number(height) }];
    }),
);

export const fileOf = (name: string): string | undefined =>
  known.has(name) ? `/${name.replace('assets/', '')}` : undefined;

export const pictureOf = (name: string) => sources.get(name);
