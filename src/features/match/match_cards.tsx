/*
 * Draws the news around matching in two shapes, a card for dialogs and a banner that slides down
 * from the top. Both take the same props and stack portraits, title, text, tags and a button, with
 * a cross in the corner. They hold no state: what a tap or a closing means is up to the caller's
 * callbacks. `act` is handed on to the button.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { Acting } from '#/components/act_words';
import { Card, Words } from '#/components/dialog/card';
import { SlidingDown } from '#/components/from_above';
import { JhButton } from '#/components/jh_button';

interface MatchCardProps extends Acting {
  /** The two portraits. */
  head: ReactNode;
  /**
   * The card leaves out an empty title as well, the banner only an undefined one.
   */
  title?: string;
  /**
   * Left out by both shapes if empty or undefined.
   */
  text?: string;
  /** Reasons why the two suit each other. */
  tags?: readonly string[];
  button: string;
  onPressed: () => void;
  /**
   * Called by the cross, and in the banner also through `onPushed` of `SlidingDown`.
   */
  onClose: () => void;
}

/** The card of all matching dialogs. */
export function MatchCard({ head, title, text, tags, button, onPressed, onClose, act }: MatchCardProps) {
  // `!!` turns an empty string into false, which draws nothing; React Native takes text only
  // inside a text component. The button gets its own top margin only below tags, because the text
  // already brings a bottom margin of 24.
  return (
    <Card width={292}>
      <Gradient colors={GROUND} direction="down" style={s.dialog}>
        <View style={s.head}>{head}</View>
        {!!title && (
          <Txt size={18} weight={600} color={colors.ink} style={s.title}>
            {title}
          </Txt>
        )}
        {!!text && (
          <Words size={14} color={colors.faint} style={s.text}>
            {text}
          </Words>
        )}
        {tags && <Tags tags={tags} />}
        <JhButton text={button} act={act} onPressed={onPressed} width={260} style={tags && s.button} />
        <Close onClose={onClose} />
      </Gradient>
    </Card>
  );
}

/**
 * Serves both as the height given to `SlidingDown` and as the banner's least height, so the two
 * change together.
 */
const HEIGHT = 222;

/** The same as a banner at the top of the screen. */
export function MatchBanner({ head, title, text, tags, button, onPressed, onClose, act }: MatchCardProps) {
  // Spacing comes from the `gap` of 14, corrected by margins: the note's -8 leaves 6 between title
  // and text.
  return (
    <SlidingDown height={HEIGHT} onPushed={onClose}>
      <Gradient colors={GROUND} direction="down" style={s.banner}>
        <View style={s.line}>
          <Img src="images/match_icon.png" width={24} height={20} />
          <Txt size={14} weight={600} color={colors.muted}>
            真心配对
          </Txt>
        </View>
        {head}
        {title !== undefined && (
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.name}>
            {title}
          </Txt>
        )}
        {!!text && (
          <Words size={12} color={colors.muted} lines={2} style={s.note}>
            {text}
          </Words>
        )}
        {tags && <Tags tags={tags} />}
        <JhButton text={button} act={act} onPressed={onPressed} width={210} size="medium" />
        <Close onClose={onClose} />
      </Gradient>
    </SlidingDown>
  );
}

const GROUND = gradients.sky;

/**
 * The tag's text is its key, so the tags of one match have to differ. An empty list still draws an
 * empty row.
 */
const Tags = ({ tags }: { tags: readonly string[] }) => (
  <View style={s.tags}>
    {tags.map((tag) => (
      <View key={tag} style={s.tag}>
        <Txt size={14} weight={500} color={colors.accent}>
          {tag}
        </Txt>
      </View>
    ))}
  </View>
);

/**
 * The icon measures 18, but the tappable square is 44 wide and high. It comes last in both shapes
 * and so lies above whatever reaches into the corner.
 */
const Close = ({ onClose }: { onClose: () => void }) => (
  <Tap guard="own" role="button" aria-label="关闭" onPress={onClose} style={s.close}>
    <Icon name="x-bold" size={18} color={colors.faint} />
  </Tap>
);

/**
 * Margins add up in React Native and don't collapse: the title stands 26 - 4 = 22 below the
 * portraits.
 */
const s = sheet({
  dialog: { paddingTop: 44, paddingBottom: 24, alignItems: 'center', backgroundColor: colors.card },
  head: { alignSelf: 'stretch', marginBottom: 26 },
  title: { marginTop: -4, marginBottom: 8 },
  text: { marginBottom: 24, marginHorizontal: 30 },
  tags: { flexDirection: 'row', gap: 8 },
  tag: {
    height: 28,
    paddingHorizontal: 12,
    borderRadius: 14,
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  button: { marginTop: 22 },
  banner: {
    minHeight: HEIGHT,
    paddingTop: 40,
    paddingBottom: 16,
    borderRadius: 20,
    alignItems: 'center',
    gap: 14,
    overflow: 'hidden',
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  line: { position: 'absolute', left: 14, top: 12, flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { marginTop: 4, maxWidth: 260 },
  note: { marginTop: -8, marginHorizontal: 30 },
  close: {
    position: 'absolute',
    right: 0,
    top: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
