import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { useFromAbove } from '#/components/from_above';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { kindOf } from '#/model/room_kind';
import { tamed } from '#/model/tamed';
import { RelationshipTag } from './popup';
import { costOf } from './private_invite_wrap';
import type { TopCard, TopCards } from './top_cards';

interface TopCardProps {
  cards: TopCards;
  card: TopCard;
  onClosed: () => void;
}

/** Slides in from above, counts down and goes again. Pushed up, it is refused. */
export function TopCardView({ cards, card, onClosed }: TopCardProps) {
  useRedraw(cards);
  const { frame, come, go } = useFromAbove(() => cards.answer('refused'));
  const isLeaving = cards.phase === 'leaving';
  useEffect(() => (isLeaving ? go(onClosed) : come()), [isLeaving, come, go, onClosed]);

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
              {tamed(user.nick, 24)}
            </Txt>
            {tag ? <RelationshipTag url={tag} height={14} /> : relation && <Relation text={relation} />}
          </View>
          <Txt size={14} color={colors.muted} lines={1}>
            {words}
          </Txt>
        </View>
        <Tap guard sinks role="button" onPress={() => cards.answer('refused')} style={s.refuse}>
          <Txt size={14} weight={500} color={colors.faint}>
            {refuse}
          </Txt>
        </Tap>
        <Tap guard sinks role="button" aria-label={accept} onPress={() => cards.answer('accepted')} style={s.accept}>
          <Txt size={14} weight={600} color={colors.white}>
            {accept} <Countdown cards={cards} />
          </Txt>
          {isMan && isPrivate && (
            <Txt size={10} color={colors.white}>
              {costOf(roomType)}钻/分钟
            </Txt>
          )}
        </Tap>
      </View>
    </Animated.View>
  );
}

function Countdown({ cards }: { cards: TopCards }) {
  const [seconds, setSeconds] = useState(cards.secondsLeft);
  useEffect(() => {
    const timer = setInterval(() => setSeconds(cards.secondsLeft), 250);
    return () => clearInterval(timer);
  }, [cards]);
  return <Txt>{seconds}s</Txt>;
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
  refuse: {
    height: 40,
    paddingHorizontal: 12,
    borderRadius: 20,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  accept: {
    height: 40,
    paddingHorizontal: 14,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
