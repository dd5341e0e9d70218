import type { ComponentProps } from 'react';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from './act_words';

interface ButtonProps extends Acting, Pick<ComponentProps<typeof Tap>, 'guard' | 'style'> {
  text: string;
  /** Without it the button is off. */
  onPressed?: () => void;
  color: string;
  disabledColor?: string;
  textColor?: string;
  /** In design units. Without a width it fills its row. */
  width?: number;
  height: number;
  /** Round ends, unless it says otherwise. */
  radius?: number;
  size?: number;
}

/** A plain filled button. */
export function JhButton(props: ButtonProps) {
  const {
    text,
    onPressed,
    color,
    disabledColor = color,
    textColor = colors.paper,
    width,
    height,
    radius = height / 2,
    size = 16,
  } = props;
  const box = { width: width === undefined ? undefined : w(width), height: w(height), borderRadius: w(radius) };
  return (
    <Tap
      sinks
      guard={props.guard}
      role="button"
      disabled={!onPressed}
      onPress={onPressed}
      style={[s.button, box, { backgroundColor: onPressed ? color : disabledColor }, props.style]}
    >
      <ActWords act={props.act} to={props.to}>
        <Txt size={size} weight={500} color={textColor}>
          {text}
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({ button: { alignItems: 'center', justifyContent: 'center' } });
