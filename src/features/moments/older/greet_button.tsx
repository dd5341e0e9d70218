import { useEffect, useRef } from 'react';
import { Animated } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { greetings } from '../greet';
import { GreetAtOnce, type GreetAtOnceProps } from '../greet_at_once';

/** Greets the author of a moment, and from then on opens the chat. */
export function FavoriteBtnWidget(props: GreetAtOnceProps) {
  const greeting = useModel(() => new GreetAtOnce(props));
  greeting.props = props;
  useRedraw(greetings);
  const uid = props.moment.user?.id;
  /** Shown as done from the tap on, unless the greeting fails. */
  const isGreeted = greeting.isGreeted || greetings.isUnderWay(uid);
  return (
    <Tap guard role="button" onPress={greeting.isGreeted ? greeting.write : greeting.greet} style={s.button}>
      <ActWords act={greetings} to={uid} color={colors.accentSoft} style={s.words}>
        <Icon name={isGreeted ? 'chat-circle-dots-fill' : 'hand-waving-fill'} size={20} color={colors.accentSoft} />
        <Txt size={12} color={colors.muted}>
          {isGreeted ? '发消息' : '打招呼'}
        </Txt>
      </ActWords>
      {!greeting.isGreeted && !DorvZTConfigManager.instance.isHomePageOptimizeRecommend && (
        <Heart isFlying={greetings.isUnderWay(uid)} />
      )}
    </Tap>
  );
}

/** Flies up with the greeting, and comes back if that was refused. */
function Heart({ isFlying }: { isFlying: boolean }) {
  const flight = useRef(new Animated.Value(0)).current;
  useEffect(() => glide(flight, { to: isFlying ? 1 : 0, ms: 400 }), [flight, isFlying]);
  const between = (from: number, to: number) => flight.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const transform = [{ translateY: between(0, w(-24)) }, { scale: between(1, 1.66) }];
  return (
    <Animated.View style={[s.heart, { opacity: between(1, 0), transform }]}>
      <Icon name="heart-fill" size={12} color={colors.accent} />
    </Animated.View>
  );
}

const s = sheet({
  button: { height: 40, justifyContent: 'center' },
  words: { gap: 4 },
  heart: { position: 'absolute', left: 14, top: 4, pointerEvents: 'none' },
});
