import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { countCharacters, firstCharacters } from '#/base/characters';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Txt } from '#/base/views/txt';
import { showToastWidget } from '#/utils/toast/toast_util';

interface CountedInputProps extends Omit<ComponentProps<typeof Input>, 'limit' | 'style'> {
  most: number;
  /** The count turns red from this many characters on. */
  warnFrom: number;
  /** Of the box, in design units. */
  height: number;
}

/** A field with a limit and a count of its characters. */
export function CountedInput({ most, warnFrom, height, onChangeText, ...input }: CountedInputProps) {
  const count = countCharacters(input.value);
  const change = (text: string) => {
    onChangeText(text);
    if (countCharacters(text) === most) showToastWidget('已达最大字数');
  };
  return (
    <View style={[s.box, scaled({ height }), input.multiline && s.shrinking]}>
      <Input
        {...input}
        limit={(text) => firstCharacters(text, most)}
        onChangeText={change}
        style={[s.input, input.multiline ? s.text : s.line]}
      />
      <Txt size={12} color={colors.faint} style={input.multiline ? s.below : s.beside}>
        <Txt size={12} color={count < warnFrom ? colors.faint : colors.accent}>
          {count}
        </Txt>
        /{most}
      </Txt>
    </View>
  );
}

const s = sheet({
  box: { borderRadius: 12, borderWidth: 1, borderColor: colors.line, paddingHorizontal: 12 },
  shrinking: { flexShrink: 1 },
  input: { flex: 1 },
  line: { paddingRight: 40 },
  text: { paddingTop: 10, lineHeight: 21, textAlignVertical: 'top' },
  beside: { position: 'absolute', right: 12, top: 13 },
  below: { alignSelf: 'flex-end', marginVertical: 8 },
});
