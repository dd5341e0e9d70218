import type { ReactNode } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { countCharacters, firstCharacters } from '#/base/characters';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { LONGEST_NICK } from '#/model/profile';

interface SelectItemProps {
  caption: string;
  placeholder: string;
  /** The answer, once there is one. */
  content: string;
  onTap: () => void;
}

/** A question that is answered in a sheet. */
export function SelectItem({ caption, placeholder, content, onTap }: SelectItemProps) {
  return (
    <Question caption={caption}>
      <Tap role="button" aria-label={caption} onPress={onTap} style={s.box}>
        <Txt size={16} weight={500} color={content ? colors.ink : colors.faint}>
          {content || placeholder}
        </Txt>
        <Img src="images/mine_right_arrow.png" width={16} height={16} />
      </Tap>
    </Question>
  );
}

interface SelectItemNickProps {
  value: string;
  isRefused: boolean;
  onNickChanged: (text: string) => void;
  onRandomTap: () => void;
  onInputDone: () => void;
}

/** The question for the nickname, with a button for a random one. */
export function SelectItemNick({ value, isRefused, onNickChanged, onRandomTap, onInputDone }: SelectItemNickProps) {
  return (
    <Question caption="要怎么称呼你呢？">
      <View style={[s.box, s.nick]}>
        <Input
          value={value}
          limit={fitting}
          onChangeText={onNickChanged}
          placeholder="输入你的昵称"
          aria-label="昵称"
          size={16}
          color={isRefused ? colors.danger : colors.ink}
          returnKeyType="next"
          onSubmitEditing={onInputDone}
          onFocus={() => maidianApi.upload('gender_click_name', 'click', {}, { realTime: true })}
          style={s.input}
        />
        <Tap sinks role="button" onPress={onRandomTap} style={s.random}>
          <Img src="images/register_random_name.png" width={24} height={20} />
          <Txt size={14} color={colors.ink}>
            随机
          </Txt>
        </Tap>
      </View>
    </Question>
  );
}

/** Spaces don't count. */
function fitting(text: string) {
  const nick = text.replaceAll(' ', '');
  return countCharacters(nick) > LONGEST_NICK ? firstCharacters(nick, LONGEST_NICK) : text;
}

export const Question = ({ caption, children }: { caption: string; children: ReactNode }) => (
  <View style={s.question}>
    <Txt size={16} weight={600} color={colors.ink} style={s.caption}>
      {caption}
    </Txt>
    {children}
  </View>
);

const s = sheet({
  question: { width: 311, gap: 10 },
  caption: { marginLeft: 4 },
  box: {
    height: 52,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 26,
    backgroundColor: colors.ground,
  },
  nick: { paddingRight: 5 },
  input: { flex: 1, height: 52, fontWeight: 500 },
  random: {
    width: 80,
    height: 42,
    flexDirection: 'row',
    gap: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
});
