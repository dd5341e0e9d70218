import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { isMe } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import { authorFollows } from './author_acts';

interface FollowPillProps {
  moment: DynamicInfo;
  isDone: boolean;
  /** The page with the button. */
  from: string;
  onAnswer?: () => void;
}

export function FollowPill({ moment, isDone, from, onAnswer }: FollowPillProps) {
  const follow = async () => {
    await authorFollows.run(moment, from);
    onAnswer?.();
  };
  if (isMe(moment.user?.id)) return null;
  if (isDone)
    return (
      <View style={[s.pill, s.done]}>
        <Txt size={12} color={colors.faint}>
          已关注
        </Txt>
      </View>
    );
  return (
    <Tap sinks role="button" hitSlop={8} onPress={() => void follow()} style={s.pill}>
      <ActWords act={authorFollows} to={moment.user?.id}>
        <Txt size={12} color={colors.white}>
          关注
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  pill: {
    width: 54,
    height: 27,
    borderRadius: 13.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  done: { borderWidth: 0.5, borderColor: colors.off, backgroundColor: 'transparent' },
});
