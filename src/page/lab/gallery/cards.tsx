import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { person, type Sample } from './people';

const ROOMS: readonly [title: string, host: Sample, guests: Sample[], tag: string, tint: string, icon: IconName][] = [
  ['周末一起去爬山吗', person(0), [person(2)], '视频', '#ff4b7d', 'video-camera-fill'],
  ['聊聊最近看的电影', person(3), [person(4), person(5)], '热门', '#ff8a3c', 'sparkle-fill'],
];

/** Pictures, layers, gradients and taps as they work together on the first page. */
export default function Cards() {
  return (
    <View style={s.row}>
      {ROOMS.map(([title, host, guests, tag, tint, icon]) => (
        <Tap key={title} sinks style={s.card}>
          <View style={s.picture}>
            <Img src={host.portrait} style={s.cover} />
            <Gradient colors={['rgba(26, 8, 32, 0)', 'rgba(26, 8, 32, 0.55)']} direction="down" style={s.shade} />
            <Layer left={8} top={8}>
              <View style={[s.tag, { backgroundColor: tint }]}>
                <Icon name={icon} size={11} color={colors.white} />
                <Txt size={12} weight={500} color={colors.white}>
                  {tag}
                </Txt>
              </View>
            </Layer>
            <Layer left={8} bottom={8}>
              <View style={s.guests}>
                {guests.map((guest) => (
                  <Img key={guest.name} src={guest.portrait} width={28} height={28} radius={14} style={s.guest} />
                ))}
              </View>
            </Layer>
          </View>
          <View style={s.words}>
            <Txt size={14} weight={600} color={colors.ink} lines={1}>
              {title}
            </Txt>
            <Txt size={12} color={colors.faint} lines={1}>
              {host.place}
            </Txt>
          </View>
        </Tap>
      ))}
    </View>
  );
}

const s = sheet({
  row: { flexDirection: 'row', gap: 10 },
  card: { flex: 1, borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
  picture: { height: 150, borderTopLeftRadius: 16, borderTopRightRadius: 16, overflow: 'hidden' },
  cover: { flex: 1 },
  shade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 75 },
  tag: { flexDirection: 'row', alignItems: 'center', gap: 3, height: 20, paddingHorizontal: 7, borderRadius: 10 },
  guests: { flexDirection: 'row' },
  guest: { marginRight: -8, borderWidth: 1.5, borderColor: colors.white },
  words: { padding: 10, gap: 3 },
});
