import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, type Text, View } from 'react-native';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { cutText } from '#/base/views/cut_text';
import { Txt } from '#/base/views/txt';
import { useSize } from '#/base/views/use_size';

interface ClampedTextProps {
  text: string;
  /** Shown until a tap on `more` unfolds the text; a tap on `less` folds it again. */
  lines: number;
  more: string;
  less: string;
  size?: number;
  color?: string;
  linkColor?: string;
}

const UNFOLDED_LINES = 99;

/** A long text, cut so that "展开" fits at the end of its last line. */
export function ClampedText(props: ClampedTextProps) {
  const { text, lines, more, less, size = 14, color = colors.ink, linkColor = colors.link } = props;
  const [unfolded, setUnfolded] = useState(false);
  const { ref, onLayout, width } = useSize();
  const most = unfolded ? UNFOLDED_LINES : lines;
  const lineHeight = Math.round(w(size) * 1.45);
  const style = { fontSize: w(size), lineHeight };

  // biome-ignore lint/correctness/useExhaustiveDependencies: other widths break the lines elsewhere
  const search = useMemo(
    () => cutText(text, lines, most, ` ${unfolded ? less : more}`),
    [text, lines, most, unfolded, less, more, width],
  );
  const [last, setStep] = useState(() => ({ search, ...search.next() }));
  const step = last.search === search ? last : { search, ...search.next() };
  const probe = useRef<Text>(null);
  // All steps are taken before anything is painted.
  useLayoutEffect(() => {
    if (step.done) return;
    const height = probe.current?.offsetHeight ?? 0;
    setStep({ search, ...search.next(Math.round(height / lineHeight)) });
  }, [step, search, lineHeight]);

  return (
    <View ref={ref} onLayout={onLayout}>
      <Txt color={color} lines={most} style={style}>
        {step.done ? step.value.text : text}
        {step.done && step.value.label && (
          <Txt color={linkColor} onPress={() => setUnfolded(!unfolded)}>
            {step.value.label}
          </Txt>
        )}
      </Txt>
      {!step.done && (
        <Txt ref={probe} style={[style, s.probe]}>
          {step.value}
        </Txt>
      )}
    </View>
  );
}

const s = StyleSheet.create({ probe: { position: 'absolute', left: 0, right: 0, opacity: 0 } });
