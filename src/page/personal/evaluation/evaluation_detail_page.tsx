import { type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { EvaluationDetailItem, EvaluationTags } from '#/features/evaluation/evaluation_items';
import { Dadavav } from '#/model/dadavav';
import { DayCounts } from './day_counts';
import { EvaluationState, isBad, isGood } from './evaluation_state';
import { ScoreGauge } from './score_gauge';
import { ScoreRules } from './score_rules';

interface EvaluationProps {
  /** The logged-in user unless given. */
  hostId?: number;
  fromPage: string;
}

/** The score of a matchmaker and what guests say. Other people see only the head and the tags. */
export default function EvaluationDetailPage({ hostId, fromPage }: EvaluationProps) {
  const state = useModel(() => new EvaluationState(hostId ?? Dadavav.instance.currentLogonUser?.id ?? 0, fromPage));
  const [isScrolled, setScrolled] = useState(false);
  const { period, day } = state;
  const tags = period?.labelList ?? [];
  const showAll = () =>
    void nav.push('/evaluation_all', { good_list: tags.filter(isGood), bad_list: tags.filter(isBad) });
  return (
    <View style={s.page}>
      <Img src="images/evaluation_detail_bg.png" width={375} height={345} fit="fill" style={s.ground} />
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: screen.bottom }}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > w(50))}
      >
        <View style={s.head}>
          <View style={s.gauge}>{period && <ScoreGauge value={Math.round(period.goodRate)} />}</View>
          {state.isSelf && (
            <Txt size={20} weight={600} color={colors.white} style={s.verdict}>
              {period?.verdict}
            </Txt>
          )}
          <View style={s.period}>
            <Txt size={14} color={colors.white}>{`本期评分:${period?.points ?? '…'}`}</Txt>
            <Txt size={12} color={colors.pale}>{`统计时间:${period?.dates ?? '…'}`}</Txt>
          </View>
        </View>
        <View style={s.card}>
          <Section title="红娘评价" link="查看全部" onOpen={state.isSelf ? showAll : undefined}>
            <EvaluationTags tags={tags} />
            <EvaluationDetailItem evaluation={state.latest} />
          </Section>
          {state.isSelf && (
            <>
              <View style={s.band} />
              <Section title="每日评价总结" link="历史记录" onOpen={() => void nav.push('/evaluation_recording')}>
                {day && <DayCounts day={day} />}
              </Section>
              <View style={s.band} />
              <ScoreRules />
            </>
          )}
        </View>
      </ScrollView>
      <Bar isScrolled={isScrolled} />
    </View>
  );
}

interface SectionProps {
  title: string;
  link: string;
  onOpen?: () => void;
  children: ReactNode;
}

const Section = ({ title, link, onOpen, children }: SectionProps) => (
  <View style={s.section}>
    <View style={s.line}>
      <Txt size={16} weight={600} color={colors.ink}>
        {title}
      </Txt>
      {onOpen && (
        <Tap guard role="button" hitSlop={10} onPress={onOpen} style={s.link}>
          <Txt size={14} color={colors.faint}>
            {link}
          </Txt>
          <Img src="images/host_evaluation_enter.png" width={16} height={16} style={s.clear} />
        </Tap>
      )}
    </View>
    {children}
  </View>
);

function Bar({ isScrolled }: { isScrolled: boolean }) {
  return (
    <View style={[s.bar, isScrolled && s.scrolled]}>
      <BackArrow isWhite={!isScrolled} style={s.back} />
      <Txt size={18} weight={600} color={isScrolled ? colors.ink : colors.white} style={s.title}>
        红娘评分
      </Txt>
    </View>
  );
}

const s = {
  ...sheet({
    page: { flex: 1, backgroundColor: colors.card },
    ground: { position: 'absolute', left: 0, top: 0 },
    gauge: { height: 123 },
    verdict: { marginTop: 14 },
    period: {
      width: 339,
      height: 51,
      marginTop: 18,
      paddingHorizontal: 12,
      borderTopLeftRadius: 8,
      borderTopRightRadius: 8,
      borderWidth: 1,
      borderColor: colors.glass,
      backgroundColor: colors.glass,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
    },
    card: { marginTop: -8, borderTopLeftRadius: 16, borderTopRightRadius: 16, backgroundColor: colors.card },
    section: { paddingLeft: 20, paddingRight: 16, paddingTop: 16, paddingBottom: 12 },
    line: { height: 36, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    link: { flexDirection: 'row', alignItems: 'center' },
    clear: { backgroundColor: 'transparent' },
    band: { height: 8, backgroundColor: colors.ground },
    back: { width: 64, height: 44, paddingHorizontal: 8, justifyContent: 'center' },
    title: { flex: 1, marginRight: 64, textAlign: 'center' },
  }),
  head: { paddingTop: screen.top + w(64), alignItems: 'center' } as const,
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 0,
    paddingTop: screen.top,
    flexDirection: 'row',
    alignItems: 'center',
  } as const,
  scrolled: { backgroundColor: colors.white, boxShadow: `0 1px 0 ${colors.line}` } as const,
};
