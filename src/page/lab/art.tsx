import { useRef, useState } from 'react';
import { Image, ScrollView, View } from 'react-native';
import { asset } from '#/base/asset';
import { files, pictures } from '#/base/asset_names';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { iconPaths } from '#/base/views/icon_paths';
import { Svga, type SvgaHandle } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

const PICTURES = pictures
  .trim()
  .split('\n')
  .map((line) => line.split(' ') as [name: string, file: string, width: string, height: string]);
const MOVIES = files
  .trim()
  .split('\n')
  .filter((name) => name.endsWith('.svga'));

/** All pictures, animations and icons on one sheet, on light and on dark. */
export default function ArtLab() {
  const [dark, setDark] = useState(false);
  const cell = [s.cell, { backgroundColor: dark ? '#4a2f5c' : colors.gold }];
  return (
    <ScrollView style={s.page} contentContainerStyle={s.content}>
      <Tap onPress={() => setDark(!dark)}>
        <Txt size={20} weight={600} color={colors.ink}>
          {dark ? '深色底' : '浅色底'}
        </Txt>
      </Tap>
      <ByFrame />
      <View style={s.grid}>
        {MOVIES.map((name) => (
          <View key={name} style={cell}>
            <Svga src={name} style={s.movie} />
            <Name text={name} />
          </View>
        ))}
      </View>
      <View style={s.grid}>
        {PICTURES.map(([name, , width, height]) => {
          const scale = Math.min(1, 76 / Number(width), 60 / Number(height));
          return (
            <View key={name} style={cell}>
              <Image
                source={asset(`images/${name}`)}
                style={{ width: w(Number(width) * scale), height: w(Number(height) * scale) }}
              />
              <Name text={name} />
            </View>
          );
        })}
      </View>
      <View style={s.grid}>
        {(Object.keys(iconPaths) as IconName[]).map((name) => (
          <View key={name} style={cell}>
            <Icon name={name} color={dark ? colors.gold : colors.ink} />
            <Name text={name} />
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

/** Played once, with a picture exchanged and a text that changes from frame to frame. */
function ByFrame() {
  const player = useRef<SvgaHandle>(null);
  const [ends, setEnds] = useState(0);
  return (
    <Tap onPress={() => player.current?.play()} style={s.once}>
      <Svga
        ref={player}
        once
        src="images/live_room_say_love_heart_up.svga"
        onDone={() => setEnds((count) => count + 1)}
        replace={{ p0: 'images/diamond.png', p1: (frame) => <Txt size={30} color={colors.ink}>{`${frame}`}</Txt> }}
        style={s.rising}
      />
      <Txt size={14} color={colors.muted}>{`再放一次（已放完 ${ends} 次）`}</Txt>
    </Tap>
  );
}

const Name = ({ text }: { text: string }) => (
  <Txt size={10} lines={2} color={colors.muted}>
    {text.replace(/images\/|\.(svga|png)/g, '')}
  </Txt>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { padding: 12, paddingTop: 40, gap: 12 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  cell: { width: 82, height: 88, borderRadius: 12, alignItems: 'center', justifyContent: 'center', gap: 4 },
  movie: { width: 70, height: 56 },
  once: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  rising: { width: 100, height: 160 },
});
