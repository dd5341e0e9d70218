import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';

/** Milliseconds: it stays, and fades. */
const STAYS = 3500;
const FADES = 700;
/** When the place above the buttons is free again. */
let freeAt = 0;

/** Above a button at the right edge, for some seconds: why it is worth a tap. One waits for the other. */
export function AnimationTipsWidget({ text }: { text: string }) {
  const [isDue, setDue] = useState(false);
  useEffect(() => {
    const from = Math.max(Date.now(), freeAt);
    freeAt = from + STAYS + FADES;
    const timer = setTimeout(() => setDue(true), from - Date.now());
    return () => clearTimeout(timer);
  }, []);
  if (!isDue) return null;
  return (
    <View style={s.place}>
      <TipsWithAnimationWidget text={text} displayTime={STAYS} bobbing={700} fontSize={12} right={18} />
    </View>
  );
}

const s = sheet({
  place: { position: 'absolute', right: 0, bottom: 50, width: 340, alignItems: 'flex-end', pointerEvents: 'none' },
});
