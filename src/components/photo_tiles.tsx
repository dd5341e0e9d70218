import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { files } from '#/platform/storage/files';
import { type ChosenPhoto, PhotoChoice } from './photo_choice';

interface TilesProps {
  choice: PhotoChoice;
  /** Of a tile, in design units. */
  size: number;
  /** In place of opening the gallery. */
  onAdd?: () => void;
  /** Shows all nine places; a tap on any of them adds photos. */
  isWall?: boolean;
  name?: string;
}

/** Chosen photos, each with a cross that takes it away, and a tile for more. */
export function PhotoTiles({ choice, size, onAdd = choice.add, isWall = false, name = '照片' }: TilesProps) {
  useRedraw(choice);
  const { photos } = choice;
  const box = { width: w(size), height: w(size) };
  return (
    <View style={s.tiles}>
      {photos.map((photo, i) => (
        <View key={photo.picture.path} style={box}>
          {isWall ? (
            <Tap guard onPress={onAdd} style={s.whole}>
              <Photo photo={photo} />
            </Tap>
          ) : (
            <Photo photo={photo} />
          )}
          <Tap role="button" aria-label={`删除${name}${i + 1}`} onPress={() => choice.remove(photo)} style={s.remove}>
            <View style={s.cross}>
              <Icon name="x-bold" size={11} color={colors.white} />
            </View>
          </Tap>
        </View>
      ))}
      {photos.length < PhotoChoice.MOST && (
        <Tap sinks guard role="button" aria-label={`添加${name}`} onPress={onAdd} style={[s.add, box]}>
          <Icon name="plus-bold" size={size * 0.24} color={colors.faint} />
        </Tap>
      )}
      {isWall &&
        Array.from({ length: Math.max(0, PhotoChoice.MOST - photos.length - 1) }, (_, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: one place is like another
          <Tap key={i} guard tabIndex={-1} onPress={onAdd} style={[s.add, s.free, box]} />
        ))}
    </View>
  );
}

function Photo({ photo: { picture } }: { photo: ChosenPhoto }) {
  const [address, setAddress] = useState<string>();
  useEffect(() => void files.address(picture.path).then(setAddress), [picture]);
  return <Img src={address} radius={8} style={s.whole} />;
}

const s = sheet({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  whole: { width: '100%', height: '100%' },
  remove: { position: 'absolute', right: 0, top: 0, width: 40, height: 40, alignItems: 'flex-end', padding: 5 },
  cross: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  free: { opacity: 0.5 },
  add: { borderRadius: 8, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.ground },
});
