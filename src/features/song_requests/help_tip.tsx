import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';

interface HelpProps {
  label: string;
  /** In `images/`. */
  picture: string;
  text: string;
  /** How long it stays, in milliseconds. */
  ms: number;
  /** Where the bubble begins, from the icon. Without it, the bubble ends with the icon. */
  left?: number;
  /** A second tap hides the bubble. */
  toggles?: boolean;
  /** Called with each tap. */
  onPress?: () => void;
}

/** A help icon. A tap shows its text in a bubble for a while. */
export function HelpTip({ label, picture, text, ms, left, toggles, onPress }: HelpProps) {
  const [isShown, show] = useState(false);
  const tap = () => {
    onPress?.();
    show(!(isShown && toggles));
  };
  const size = 18;
  return (
    <View>
      <Tap aria-label={label} hitSlop={12} onPress={tap}>
        <Img src={`images/${picture}.png`} width={size} height={size} style={s.clear} />
      </Tap>
      {isShown && (
        <View style={[s.tip, left === undefined ? s.before : { left }]}>
          <TipsWithAnimationWidget
            text={text}
            displayTime={ms}
            triangleDirection="up"
            {...(left === undefined ? { right: 3 } : { left: 3 - left })}
            showAnimate={false}
            fontSize={12}
            callback={() => show(false)}
          />
        </View>
      )}
    </View>
  );
}

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  tip: { position: 'absolute', top: 26, width: 220 },
  before: { right: 0 },
});
