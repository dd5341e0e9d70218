import { provideMethods } from '#/platform/channel';

const SETTERS = [
  'setBeautyWhite',
  'setBeautySmooth',
  'setReshapeEyeEnlarge',
  'setReshapeFaceThin',
  'setReshapeForeHead',
  'setReshapeNoseThin',
  'setReshapeMouth',
  'setReshapeFaceLittle',
  'setReshapeChin',
  'setReshapeFaceNarrow',
  'setReshapeCheek',
  'setReshapeJaw',
];

/** What the filter was told. There is none: the picture stays as the camera took it. */
export const beauty: Record<string, unknown> = {};

const keep = (name: string) => (args: object) => void Object.assign(beauty, { [name]: Object.values(args)[0] });

provideMethods('com.tesmar.morva/beauty', () => ({
  ...Object.fromEntries([...SETTERS, 'setFullBeautyParams', 'setFaceReshapeEnable'].map((name) => [name, keep(name)])),
  loadSticker: keep('loadSticker'),
}));
