import { type Ref, useEffect, useImperativeHandle, useRef } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { onComposed } from '#/base/views/composition';

export interface InputHandle {
  focus(): void;
  blur(): void;
  /** As if it had been typed at the end: an emoji from a panel. */
  append(text: string): void;
}

interface InputProps extends Omit<TextInputProps, 'maxLength' | 'onChange'> {
  value: string;
  onChangeText: (text: string) => void;
  /** The number of characters that fit, or what is kept of a text. */
  limit?: number | ((text: string) => string);
  size?: number;
  color?: string;
  ref?: Ref<InputHandle>;
}

export function Input(props: InputProps) {
  const { value, onChangeText, limit = Infinity, size = 15, color = colors.ink, style, ref, ...rest } = props;
  const input = useRef<TextInput>(null);
  const typed = useRef(value);
  typed.current = value;
  const change = (text: string) => {
    typed.current = typeof limit === 'number' ? firstOf(text, limit) : limit(text);
    onChangeText(typed.current);
  };
  const latest = useRef(change);
  latest.current = change;

  useEffect(() => onComposed(input.current, (text) => latest.current(text)), []);
  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    append: (text) => change(typed.current + text),
  }));

  return (
    <TextInput
      allowFontScaling={false}
      placeholderTextColor={colors.faint}
      selectionColor={colors.accent}
      {...rest}
      ref={input}
      value={value}
      onChange={({ nativeEvent }) => {
        // The letters of an unfinished Chinese word are more than it will have.
        const unfinished = (nativeEvent as { isComposing?: boolean }).isComposing;
        if (unfinished) onChangeText(nativeEvent.text);
        else change(nativeEvent.text);
      }}
      style={[{ fontSize: w(size), color, padding: 0, outlineStyle: 'solid', outlineWidth: 0 }, style]}
    />
  );
}

/** Never half an emoji. */
function firstOf(text: string, limit: number) {
  if (text.length <= limit) return text;
  return Array.from(text).slice(0, limit).join('');
}
