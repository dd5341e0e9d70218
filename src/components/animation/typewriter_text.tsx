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
    const isLast = step === STEPS;
    const wait = (step === 0 || isLast ? speed / 2 : speed) + (isLast ? pause : 0);
    const timer = setTimeout(() => setStep(isLast ? 0 : step + 1), wait);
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
