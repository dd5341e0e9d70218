import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import { SocialMessageListWidget } from '#/components/conversations/conversation_list';
import { trackNewsShow } from '#/control/track/track_social';

/** The tab of messages. */
export default function SocialPage() {
  useEffect(() => void trackNewsShow(), []);
  return (
    <Gradient colors={GROUND} direction="down" style={styles.page}>
      <View style={[s.head, { paddingTop: screen.top + w(14) }]}>
        <Txt size={24} weight={600} color={colors.ink}>
          消息
        </Txt>
      </View>
      <View style={s.list}>
        <SocialMessageListWidget />
      </View>
    </Gradient>
  );
}

const GROUND = ['#ffdfe9', '#f8ecfb', colors.ground, colors.ground, colors.ground];

const styles = StyleSheet.create({ page: { flex: 1 } });
const s = sheet({
  head: { paddingHorizontal: 18, paddingBottom: 14 },
  list: {
    flex: 1,
    overflow: 'hidden',
    borderTopLeftRadius: 22,
    borderTopRightRadius: 22,
    paddingTop: 6,
    backgroundColor: colors.paper,
  },
});
