import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { followLink } from '#/features/links/follow';
import type { ImMessageArticle } from '../messages';
import type { RowProps } from '../rows';

/** An article of the server. */
export function ArticleCard({ row: { splashUrl, title = '', digest = '', jumpUri } }: RowProps<ImMessageArticle>) {
  const open = () => {
    maidianApi.upload('matchmaker_regulation_card_massage_click', 'click');
    followLink(jumpUri);
  };
  return (
    <Tap guard sinks role="button" onPress={open} style={s.card}>
      <Img src={splashUrl} style={s.splash} />
      <View style={s.words}>
        <Txt size={16} weight={700} color={colors.ink} lines={1}>
          {title}
        </Txt>
        <Txt size={14} color={colors.faint} lines={1}>
          {digest}
        </Txt>
      </View>
    </Tap>
  );
}

const s = sheet({
  card: {
    width: 350,
    maxWidth: '94%',
    height: 224,
    alignSelf: 'center',
    marginBottom: 16,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  splash: { flex: 1 },
  words: { height: 71, paddingHorizontal: 14, justifyContent: 'center', gap: 3 },
});
