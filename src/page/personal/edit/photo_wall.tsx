/*
 * Draws the photos of the profile editor as one large tile and five small ones. The wall holds no
 * photos of its own: each tile reads its photo from the state by index, and a tap hands the same
 * index back to the state. What a tile shows depends on whether its photo has a local file, an
 * address or neither.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { files } from '#/platform/storage/files';
import type { EditPageState } from './edit_page_state';
import type { ProfilePhoto } from './profile_photos';

/**
 * Two small tiles beside the large one leave 226 - 2 * 109 = 8 between them, the same as the
 * margin above the lower row.
 */
const [LARGE, SMALL] = [226, 109];

/** A large tile for the portrait, and five small ones for the album. */
export function PhotoWall({ state }: { state: EditPageState }) {
  const tile = (index: number) => <Tile key={index} state={state} index={index} />;
  return (
    <View style={s.wall}>
      <Txt size={18} weight={600} color={colors.ink}>
        上传照片
      </Txt>
      <Txt size={12} color={colors.faint} style={s.hint}>
        上传自己的正面照，全方面展示自己
      </Txt>
      <View style={s.top}>
        {tile(0)}
        <View style={s.side}>{[1, 2].map(tile)}</View>
      </View>
      <View style={s.row}>{[3, 4, 5].map(tile)}</View>
      <Txt size={12} color={colors.faint} style={s.note}>
        最多添加6个头像，第一个头像为主头像
      </Txt>
    </View>
  );
}

function Tile({ state, index }: { state: EditPageState; index: number }) {
  // Undefined past the end of the list. Such a tile shows the plus, and so does one whose photo
  // has neither file nor address.
  const photo = state.photos[index];
  const isPortrait = index === 0;
  const size = isPortrait ? LARGE : SMALL;
  // A portrait that was just picked has a file and covers the one in review, so the veil is left
  // out and the badge comes back.
  const isInReview = isPortrait && state.avatarInReview && !photo?.file;
  return (
    <Tap
      sinks
      role="button"
      aria-label={isPortrait ? '主头像' : photo ? `照片${index}` : '添加照片'}
      onPress={() => state.pickPhoto(index)}
      style={[s.tile, { width: w(size), height: w(size) }]}
    >
      {photo && (photo.file || photo.url) ? (
        <Photo photo={photo} size={size} />
      ) : (
        <Icon name="plus-bold" size={isPortrait ? 40 : 24} color={colors.accentSoft} />
      )}
      {isInReview && (
        <View style={s.veil}>
          <Txt size={14} weight={500} color={colors.white}>
            审核中
          </Txt>
        </View>
      )}
      {isPortrait && !isInReview && (
        <View style={s.badge}>
          <Txt size={12} weight={500} color={colors.white}>
            主头像
          </Txt>
        </View>
      )}
    </Tap>
  );
}

function Photo({ photo: { file, url }, size }: { photo: ProfilePhoto; size: number }) {
  const [address, setAddress] = useState<string>();
  // Looks up the address of a local file. The old address is cleared first, or the tile would go
  // on showing the previous picture until the new address arrives.
  useEffect(() => {
    setAddress(undefined);
    if (file) void files.address(file.path).then(setAddress);
  }, [file]);
  // The file goes before the url, even once an upload has filled in the url. Until its address is
  // known, the image has no source.
  return <Img src={file ? address : url} width={size} height={size} />;
}

const s = sheet({
  wall: { marginHorizontal: 16, marginTop: 14 },
  hint: { marginTop: 5, marginBottom: 12 },
  top: { flexDirection: 'row', justifyContent: 'space-between' },
  side: { justifyContent: 'space-between' },
  row: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 8 },
  note: { marginTop: 10 },
  tile: {
    overflow: 'hidden',
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  veil: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  badge: {
    position: 'absolute',
    left: 8,
    top: 8,
    height: 22,
    paddingHorizontal: 9,
    borderRadius: 11,
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
