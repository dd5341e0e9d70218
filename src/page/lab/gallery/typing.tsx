import { useRef, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input, type InputHandle } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Button } from './kit';

const LIMIT = 20;

export default function Typing() {
  const input = useRef<InputHandle>(null);
  const [text, setText] = useState('');
  const keyboard = useKeyboardHeight();
  return (
    <View style={s.whole}>
      <View style={s.field}>
        <Input
          ref={input}
          value={text}
          onChangeText={setText}
          limit={LIMIT}
          placeholder="说点什么吧"
          style={s.input}
          testID="input"
        />
        <Txt size={12} color={colors.faint}>
          {Array.from(text).length}/{LIMIT}
        </Txt>
      </View>
      <View style={s.row}>
        {['😊', '🌹', '🎉', '👍'].map((emoji) => (
          <Tap key={emoji} sinks onPress={() => setText(text + emoji)} style={s.emoji}>
            <Txt size={24}>{emoji}</Txt>
          </Tap>
        ))}
        <View style={s.space} />
        <Button name="输入" run={() => input.current?.focus()} plain />
      </View>
      <Txt size={12} color={colors.faint}>
        键盘高度 {Math.round(keyboard)}
      </Txt>
    </View>
  );
}

const s = sheet({
  whole: { gap: 12 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 44,
    borderRadius: 22,
    paddingHorizontal: 16,
    backgroundColor: colors.ground,
  },
  input: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  emoji: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  space: { flex: 1 },
});
