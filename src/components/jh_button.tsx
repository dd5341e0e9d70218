import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap, type TapProps } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from './act_words';

interface ButtonProps extends Acting, Pick<TapProps, 'guard' | 'style' | 'aria-label'> {
  text: string;
  /** A smaller line below: what it costs, say. */
  note?: string;
  /** Before the words: an icon, or the sign of a purse. */
  icon?: IconName | ReactElement;
  /** Without it the button is off. */
  onPressed?: () => void;
  /**
   * `main`: the purpose of the page; `soft`: the same in each row of a list; `quiet`: a second choice, `glass` over a
   * picture; `destructive`: can't be undone; the others: payments, in the colour of the service.
   */
  kind?: 'main' | 'soft' | 'quiet' | 'glass' | 'destructive' | 'aliPay' | 'weChat';
  /** Looks off, but says why when it is tapped. */
  isPale?: boolean;
  /** On pages; on cards and in dialogs; in rows. */
  size?: 'large' | 'medium' | 'small';
  /** In design units. Without a width it fills its row. */
  width?: number;
}

const HEIGHTS = { large: 48, medium: 40, small: 30 };
const WORDS = { large: 16, medium: 14, small: 12 };
const INKS: { [kind in NonNullable<ButtonProps['kind']>]?: string } = { soft: colors.accent, quiet: colors.ink };

/** Every button with words on it. A page has at most one `main`. While its `act` is slow, it shows a spinner. */
export function JhButton(props: ButtonProps) {
  const { text, note, icon, onPressed, kind = 'main', isPale, size = 'large', width } = props;
  const isOff = !onPressed || isPale;
  const color = isOff ? colors.faint : (INKS[kind] ?? colors.white);
  const height = w(HEIGHTS[size]);
  const box = { width: width === undefined ? undefined : w(width), height, borderRadius: height / 2 };
  return (
    <Tap
      sinks
      guard={props.guard}
      role="button"
      aria-label={props['aria-label']}
      hitSlop={size === 'small' ? 7 : undefined}
      disabled={!onPressed}
      onPress={onPressed}
      style={[s.button, box, isOff ? s.off : s[kind], props.style]}
    >
      {kind === 'main' && !isOff && <Gradient colors={gradients.accent} style={StyleSheet.absoluteFill} />}
      <ActWords act={props.act} to={props.to} color={color} style={s.words}>
        {typeof icon === 'string' ? <Icon name={icon} size={WORDS[size] + 2} color={color} /> : icon}
        <View style={s.lines}>
          <Txt
            size={WORDS[size]}
            weight={600}
            color={color}
            lines={1}
            style={[s.text, !!note && { lineHeight: w(WORDS[size] * 1.2) }]}
          >
            {text}
          </Txt>
          {!!note && (
            <Txt size={10} color={color} lines={1} style={s.note}>
              {note}
            </Txt>
          )}
        </View>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  button: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  words: { gap: 6 },
  lines: { flexShrink: 1, alignItems: 'center' },
  text: { fontVariant: ['tabular-nums'] },
  note: { lineHeight: 12 },
  main: { backgroundColor: colors.accent },
  soft: { backgroundColor: colors.blush },
  quiet: { backgroundColor: colors.line },
  glass: { backgroundColor: colors.glass },
  destructive: { backgroundColor: colors.danger },
  aliPay: { backgroundColor: colors.aliPay },
  weChat: { backgroundColor: colors.weChat },
  off: { backgroundColor: colors.off },
});
