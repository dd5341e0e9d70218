import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import type { Writing } from './writing';

interface EmojiKeyProps {
  writing: Writing;
  onPress?: () => void;
}

/** Changes between the phone's keys and those for faces. */
export const EmojiKey = ({ writing, onPress = writing.toggleEmojis }: EmojiKeyProps) => (
  <Tap guard="own" role="button" aria-label={writing.hasEmojis ? '键盘' : '表情'} onPress={onPress} style={s.key}>
    <Img src={`images/dynamic_${writing.hasEmojis ? 'keybroad' : 'emoji'}.png`} width={40} height={40} />
  </Tap>
);

const s = sheet({ key: { width: 40, height: 40 } });
