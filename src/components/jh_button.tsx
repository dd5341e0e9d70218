import { sheet, w } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

interface ButtonProps {
  text: string;
  /** Without it the button is off. */
  onPressed?: () => void;
  color: string;
  disabledColor?: string;
  /** In design units. Without a width it fills its row. */
  width?: number;
  height: number;
  radius: number;
  size?: number;
}

/** A plain filled button. */
export function JhButton(props: ButtonProps) {
  const { onPressed, color, disabledColor = color, width, height, radius, size = 16, text } = props;
  const box = { width: width === undefined ? undefined : w(width), height: w(height), borderRadius: w(radius) };
  return (
    <Tap
      sinks
      role="button"
      disabled={!onPressed}
      onPress={onPressed}
      style={[s.button, box, { backgroundColor: onPressed ? color : disabledColor }]}
    >
      <Txt size={size} color={onPressed ? '#ffffff' : '#d4e2fa'}>
        {text}
      </Txt>
    </Tap>
  );
}

const s = sheet({ button: { alignItems: 'center', justifyContent: 'center' } });
