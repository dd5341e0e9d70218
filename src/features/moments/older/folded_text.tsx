import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, type Text, View } from 'react-native';
import { w } from '#/base/screen';
import { Txt } from '#/base/views/txt';
import { useSize } from '#/base/views/use_size';

interface FoldedTextProps {
  text: string;
  size: number;
  color: string;
  /** Shown below a text of more than three lines: `turn` folds or unfolds it. */
  link: (isFolded: boolean, turn: () => void) => ReactNode;
}

const LINES = 3;

export function FoldedText({ text, size, color, link }: FoldedTextProps) {
  const [isFolded, setFolded] = useState(true);
  const { ref, onLayout, width } = useSize();
  const probe = useRef<Text>(null);
  const [measured, setMeasured] = useState({ text: '', width: 0, isLong: false });
  const isMeasured = measured.text === text && measured.width === width;
  const lineHeight = Math.round(w(size) * 1.45);
  const style = { lineHeight };
  useLayoutEffect(() => {
    if (isMeasured) return;
    setMeasured({ text, width, isLong: (probe.current?.offsetHeight ?? 0) > (LINES + 0.5) * lineHeight });
  }, [isMeasured, text, width, lineHeight]);
  return (
    <View ref={ref} onLayout={onLayout}>
      <Txt size={size} color={color} lines={isFolded ? LINES : undefined} style={style}>
        {text}
      </Txt>
      {!isMeasured && (
        <Txt ref={probe} size={size} style={[style, s.probe]}>
          {text}
        </Txt>
      )}
      {measured.isLong && link(isFolded, () => setFolded(!isFolded))}
    </View>
  );
}

const s = StyleSheet.create({ probe: { position: 'absolute', left: 0, right: 0, opacity: 0 } });
