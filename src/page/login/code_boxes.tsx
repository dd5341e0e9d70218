import { useEffect, useRef, useState } from 'react';
import { Animated, Keyboard, StyleSheet, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Input, type InputHandle } from '#/base/views/input';
import { Txt } from '#/base/views/txt';
import { CODE_LENGTH } from './sent_code_state';

interface CodeBoxesProps {
  code: string;
  onChange: (code: string) => void;
  ink: string;
  line: string;
}

/** A code, each character over a line of its own. The field itself lies over them, unseen. */
export function CodeBoxes({ code, onChange, ink, line }: CodeBoxesProps) {
  const [focused, setFocused] = useState(false);
  const field = useRef<InputHandle>(null);
  const route = useRoute();
  // At first, and after a refused code, which is emptied. An accepted one is, too, while the next page opens.
  useEffect(() => {
    if (!code && route.isCurrent) field.current?.focus();
  }, [code, route]);
  const type = (text: string) => {
    if (text.length === CODE_LENGTH) Keyboard.dismiss();
    onChange(text);
  };
  return (
    <View style={s.row}>
      {Array.from({ length: CODE_LENGTH }, (_, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a place, whatever stands there
        <View key={i} style={[s.box, { borderColor: i < code.length ? ink : line }]}>
          <Txt size={30} weight={600} color={ink} style={s.character}>
            {code[i]}
          </Txt>
          {focused && i === code.length && <Cursor colour={ink} />}
        </View>
      ))}
      <Input
        ref={field}
        value={code}
        onChangeText={type}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        limit={CODE_LENGTH}
        size={16}
        keyboardType="phone-pad"
        returnKeyType="go"
        textContentType="oneTimeCode"
        autoComplete="one-time-code"
        aria-label="验证码"
        caretHidden
        style={[StyleSheet.absoluteFill, s.field]}
      />
    </View>
  );
}

function Cursor({ colour }: { colour: string }) {
  const opacity = useRef(new Animated.Value(1)).current;
  useEffect(() => {
    const turn = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: 120, delay: 380, useNativeDriver: nativeDriver });
    const blinking = Animated.loop(Animated.sequence([turn(0), turn(1)]));
    blinking.start();
    return () => blinking.stop();
  }, [opacity]);
  return <Animated.View style={[s.cursor, { opacity, backgroundColor: colour }]} />;
}

const s = sheet({
  row: { flexDirection: 'row', gap: 16, marginTop: 28 },
  box: { flex: 1, height: 56, borderBottomWidth: 2, alignItems: 'center', justifyContent: 'center' },
  character: { fontVariant: ['tabular-nums'] },
  cursor: { position: 'absolute', width: 2, height: 24, borderRadius: 1 },
  field: { opacity: 0 },
});
