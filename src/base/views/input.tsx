import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { firstCharacters } from '#/base/characters';
import { beforeNextFrame } from '#/base/frame';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { enterKey, mayBeUnfinished, onComposed } from '#/base/views/composition';

export interface InputHandle {
  focus(): void;
  blur(): void;
}

interface InputProps extends Omit<TextInputProps, 'maxLength' | 'onChange'> {
  value: string;
  onChangeText: (text: string) => void;
  /** The maximum number of characters, or a function that cuts a text. */
  limit?: number | ((text: string) => string);
  size?: number;
  color?: string;
  ref?: Ref<InputHandle>;
}

export function Input(props: InputProps) {
  const { value, onChangeText, limit = Infinity, size = 16, color = colors.ink, style, ref, ...rest } = props;
  const input = useRef<TextInput>(null);
  const [shown, show] = useTyped(value);
  /** A text beyond the limit, kept in the field until its last word is complete. Callers get the cut text. */
  const [unfinished, setUnfinished] = useState<string>();
  const take = (text: string) => {
    setUnfinished(undefined);
    onChangeText(text);
    show(text);
  };
  const cut = (text: string) => (typeof limit === 'number' ? firstCharacters(text, limit) : limit(text));
  const takeComposed = useRef(take);
  takeComposed.current = (text) => take(cut(text));

  useEffect(() => onComposed(input.current, (text) => takeComposed.current(text)), []);
  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
  }));

  return (
    <TextInput
      allowFontScaling={false}
      placeholderTextColor={colors.faint}
      selectionColor={colors.accent}
      {...rest}
      {...enterKey(rest)}
      ref={input}
      value={unfinished ?? shown}
      onChange={({ nativeEvent }) => {
        // An unfinished Chinese word has more letters than it will have characters.
        const { text, isComposing } = nativeEvent as { text: string; isComposing?: boolean };
        if (isComposing) return take(text);
        const fitting = cut(text);
        take(fitting);
        if (fitting !== text && mayBeUnfinished(text)) setUnfinished(text);
      }}
      onBlur={(event) => {
        setUnfinished(undefined);
        rest.onBlur?.(event);
      }}
      style={[plain.input, { fontSize: w(size), color }, style]}
    />
  );
}

/** In browsers, inline styles here would override the paddings of callers. */
const plain = StyleSheet.create({
  // Unless told otherwise, browsers make a field at least 20 characters wide.
  input: { minWidth: 0, padding: 0, outlineStyle: 'solid', outlineWidth: 0 },
});

/**
 * The owner of the text may draw a frame later. Until then the field shows what was typed: otherwise it would fall back to
 * the old text, and the next key would be added to that.
 */
function useTyped(value: string): [shown: string, show: (text: string) => void] {
  const [typed, setTyped] = useState<string>();
  const [settle] = useState(() => () => setTyped(undefined));
  const show = (text: string) => {
    setTyped(text);
    beforeNextFrame(settle);
  };
  return [typed ?? value, show];
}
