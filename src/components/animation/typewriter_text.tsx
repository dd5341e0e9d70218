import { useEffect, useState } from 'react';
import { Text, type TextStyle } from 'react-native';

const TEXT = '正在搜索中';
/** After the text stands, its dots go off and on four times. */
const STEPS = TEXT.length + 8;

interface TypewriterProps {
  /** Milliseconds for a step. */
  speed: number;
  /** Milliseconds between two runs. */
  pause?: number;
  textStyle?: TextStyle;
}

/** Writes "正在搜索中" letter by letter, lets the dots behind it blink, and begins anew. */
export function QvTypewriterAnimatedText({ speed, pause = 0, textStyle }: TypewriterProps) {
  const [step, setStep] = useState(0);

  useEffect(() => {
    // Steps are rounded to the nearest: the first and the last are half as long.
    const wait = step === 0 || step === STEPS ? speed / 2 + (step ? pause : 0) : speed;
    const timer = setTimeout(() => setStep(step === STEPS ? 0 : step + 1), wait);
    return () => clearTimeout(timer);
  }, [step, speed, pause]);

  const dots = step > 0 && (step <= TEXT.length || (step - TEXT.length) % 2 === 0);
  return (
    <Text allowFontScaling={false} style={textStyle}>
      {TEXT.slice(0, step)}
      <Text style={!dots && { color: 'transparent' }}>...</Text>
    </Text>
  );
}
