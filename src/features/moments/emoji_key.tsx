import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { Writing } from '#/components/emoji/writing';

interface EmojiKeyProps {
  writing: Writing;
  onPress?: () => void;
}

/** Switches between the keyboard and the emoji panel. */
export function EmojiKey({ writing, onPress = writing.toggleEmoji }: EmojiKeyProps) {
  const [label, picture] = writing.panel === 'emoji' ? ['键盘', 'keybroad'] : ['表情', 'emoji'];
  return (
    <Tap guard="own" role="button" aria-label={label} onPress={onPress} style={s.key}>
      <Img src={`images/dynamic_${picture}.png`} width={40} height={40} />
    </Tap>
  );
}

const s = sheet({ key: { width: 40, height: 40 } });
