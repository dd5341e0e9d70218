import { View } from 'react-native';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NewsDot } from '#/components/badge/news_dot';
import { UnreadNumberWidget } from '#/components/badge/unread_number';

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
      <View style={[s.count, scaled({ left: size * 0.65 })]}>
        <UnreadNumberWidget count={count} />
      </View>
      {hasNews && <NewsDot top={-2} right={-2} />}
    </View>
    <Txt size={12} color={colors.muted} lines={1}>
      {title}
    </Txt>
  </Tap>
);

export const ToolsTitle = ({ text }: { text: string }) => (
  <Txt size={14} weight={600} color={colors.ink} style={s.title}>
    {text}
  </Txt>
);

const s = sheet({
  title: { marginTop: 20, marginLeft: 20, marginBottom: 10 },
  tile: { alignItems: 'center', gap: 6, paddingVertical: 4 },
  clear: { backgroundColor: 'transparent' },
  count: { position: 'absolute', top: -6 },
});
