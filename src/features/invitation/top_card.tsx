import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { FirstTaps } from '#/base/views/first_taps';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { useFromAbove } from '#/components/from_above';
import { JhButton } from '#/components/jh_button';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { kindOf } from '#/model/room_kind';
import { RelationshipTag } from './popup';
import { costOf } from './private_invite_wrap';
import type { TopCard, TopCards } from './top_cards';

interface TopCardProps {
  cards: TopCards;
  card: TopCard;
}

/** Slides in from above, counts down and slides out. Pushing it up refuses it. */
export function TopCardView({ cards, card }: TopCardProps) {
  useRedraw(cards);
  const seconds = useSecondsLeft(cards);
  const { frame, come, go } = useFromAbove(() => cards.answer('refused'));
  const { isLeaving } = cards;
  useEffect(() => (isLeaving ? go() : come()), [isLeaving, come, go]);

  const { user, tag, relation, roomType, isMarked, words, refuse, accept } = card;
  const { isPrivate } = kindOf(roomType);
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  return (
    <Animated.View {...frame}>
      <View style={s.card}>
        <View>
          <Img src={user.portrait} width={48} height={48} radius={24} placeholder="images/avatar_default.png" />
          {isMarked && <Img src="images/popup_private_tag.png" width={48} height={48} style={s.over} />}
        </View>
        <View style={s.about}>
          <View style={s.line}>
            <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
              {user.nick}
            </Txt>
            {tag ? <RelationshipTag url={tag} height={14} /> : relation && <Relation text={relation} />}
          </View>
          <Txt size={14} color={colors.muted} lines={1}>
            {words}
          </Txt>
        </View>
        <JhButton
          guard
          kind="quiet"
          size="medium"
          text={refuse}
          onPressed={() => cards.answer('refused')}
          style={s.answer}
        />
        <JhButton
          guard
          size="medium"
          aria-label={accept}
          text={`${accept} ${seconds}s`}
          note={isMan && isPrivate ? `${costOf(roomType)}钻/分钟` : undefined}
          onPressed={() => cards.answer('accepted')}
          style={s.answer}
        />
        <FirstTaps />
      </View>
    </Animated.View>
  );
}

function useSecondsLeft(cards: TopCards) {
  const [seconds, setSeconds] = useState(cards.secondsLeft);
  useEffect(() => {
    const timer = setInterval(() => setSeconds(cards.secondsLeft), 250);
    return () => clearInterval(timer);
  }, [cards]);
  return seconds;
}

const Relation = ({ text }: { text: string }) => (
  <Gradient colors={gradients.accent} direction="diagonal" style={s.relation}>
    <Txt size={10} weight={600} color={colors.white}>
      {text}
    </Txt>
  </Gradient>
);

const s = sheet({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 12,
    borderRadius: 20,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  over: { position: 'absolute', backgroundColor: 'transparent' },
  about: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nick: { flexShrink: 1 },
  relation: { height: 14, minWidth: 30, borderRadius: 7, alignItems: 'center', justifyContent: 'center' },
  answer: { paddingHorizontal: 14 },
});
