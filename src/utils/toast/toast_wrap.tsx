import { StyleSheet, View } from 'react-native';
import { h, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';

/** A short text in a capsule near the upper edge. */
export function ToastWrap({ text }: { text?: string | null }) {
  return (
    <View style={s.row}>
      <View style={s.capsule}>
        <Txt size={14} style={s.text}>
          {text}
        </Txt>
      </View>
    </View>
  );
}

/** A longer text in a box near the upper edge. */
export function ToastRectWrap({ text }: { text: string }) {
  return (
    <View style={s.row}>
      <View style={s.box}>
        <Txt size={14} style={s.text}>
          {text}
        </Txt>
      </View>
    </View>
  );
}

const black = colors.ink;
const s = {
  ...sheet({
    capsule: { height: 52, paddingHorizontal: 22, borderRadius: 50, justifyContent: 'center', backgroundColor: black },
    box: { width: 300, padding: 15, borderRadius: 12, backgroundColor: black },
    text: { color: colors.white, textAlign: 'center' },
  }),
  ...StyleSheet.create({
    // Taps reach the buttons below a text.
    row: { ...StyleSheet.absoluteFill, top: h(50), alignItems: 'center', pointerEvents: 'none' },
  }),
};
