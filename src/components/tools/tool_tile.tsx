import { View } from 'react-native';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface ToolTileProps {
  title: string;
  icon: string;
  /** Of the picture, in design units. */
  size: number;
  width: number;
  count: number;
  hasNews: boolean;
  onPress: () => void;
}

/** A tool in a box: what it looks like, its name, and whether there is something new. */
export const ToolTile = ({ title, icon, size, width, count, hasNews, onPress }: ToolTileProps) => (
  <Tap sinks guard role="button" aria-label={title} onPress={onPress} style={[s.tile, scaled({ width })]}>
    <View>
      <Img src={icon} width={size} height={size} radius={icon.startsWith('images/') ? 0 : size * 0.3} style={s.clear} />
      {count > 0 && (
        <View style={s.count}>
          <Txt size={10} weight={600} color="#ffffff">
            {count > 99 ? '99+' : count}
          </Txt>
        </View>
      )}
      {hasNews && <View style={s.dot} />}
    </View>
    <Txt size={11} color={colors.soft} lines={1}>
      {title}
    </Txt>
  </Tap>
);

export const ToolsTitle = ({ text }: { text: string }) => (
  <Txt size={14} weight={600} color={colors.ink} style={s.title}>
    {text}
  </Txt>
);

const ring = '0 0 0 1.5px #ffffff';
const s = sheet({
  title: { marginTop: 20, marginLeft: 20, marginBottom: 10 },
  tile: { alignItems: 'center', gap: 6, paddingVertical: 4 },
  clear: { backgroundColor: 'transparent' },
  count: {
    position: 'absolute',
    top: -5,
    left: '65%',
    minWidth: 16,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#fd2d55',
    boxShadow: ring,
  },
  dot: {
    position: 'absolute',
    top: -2,
    right: -2,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: '#fd2d55',
    boxShadow: ring,
  },
});
