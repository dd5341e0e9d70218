import { Keyboard } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';

/** Saves the page, at the right of its header. */
export function SaveButton({ act, text, onPress }: Pick<Acting, 'act'> & { text: string; onPress: () => void }) {
  const press = () => {
    Keyboard.dismiss();
    onPress();
  };
  return (
    <Tap role="button" onPress={press} style={s.button}>
      <ActWords act={act} color={colors.accent}>
        <Txt size={16} weight={600} color={colors.accent}>
          {text}
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({ button: { height: 44, paddingHorizontal: 14, justifyContent: 'center' } });
