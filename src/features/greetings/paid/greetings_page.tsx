import { type ReactNode, useEffect, useState } from 'react';
import { ActivityIndicator, ScrollView, View } from 'react-native';
import { numerals } from '#/base/numerals';
import { sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { click, visit } from '#/control/track/event';
import type { ImConversationItemController } from '#/features/conversations/conversation_item';
import { ConversationRow } from '#/features/conversations/conversation_row';
import type { ChatNewMessageController } from '#/features/conversations/paid_greetings';
import { RoomAgent } from '#/features/room/room_agent';
import { showToastWidget } from '#/utils/toast/toast_util';
import { greetingLook } from './greeting_look';
import { greetingTexts } from './rules';
import { usePaidGreetings } from './use_paid_greetings';

const trackShow = { page: visit('paysayhi_hallbaoguang'), room: visit('paysayhi_roombaoguang') };

/** A matchmaker's paid talks, and what they have brought today. */
export function ChatMakeFriendNewPage() {
  const greetings = usePaidGreetings();
  const isShown = useShown();
  useVisits(greetings, isShown);
  if (!greetings) return null;
  const { rows } = greetings;
  const hasAnswered = ({ item }: ImConversationItemController) =>
    item.kind === 'private' && (greetings.taskWith(item.targetUser.id)?.receiveCount ?? 0) > 0;
  return (
    <ScrollView contentContainerStyle={s.page}>
      <Income greetings={greetings} />
      <Talks title="已回复你的用户" rows={rows.filter(hasAnswered)}>
        <Nobody words="暂无回复你的用户哦" hint="主动找用户更有几率获得奖励哦" />
      </Talks>
      <Talks title="未回复你的用户" rows={rows.filter((row) => !hasAnswered(row))}>
        <Nobody words="暂无匹配到的用户哦" />
      </Talks>
    </ScrollView>
  );
}

/** Milliseconds until the matchmaker is told how many users are new. */
const PAUSE = 1000;

/** Tells how many users are new. Leaving the page removes their marks. */
function useVisits(greetings: ChatNewMessageController | undefined, isShown: boolean) {
  useEffect(() => {
    if (!greetings || !isShown) return;
    trackShow[RoomAgent.getLatestJoinRoom() ? 'room' : 'page']();
    void greetings.getSwitchStatus();
    const count = [...greetings.chatUserMap.keys()].filter(greetings.isNew).length;
    const timer = setTimeout(() => count > 0 && showToastWidget(`已为您匹配到${count}个用户`), PAUSE);
    return () => {
      clearTimeout(timer);
      greetings.markAllSeen();
    };
  }, [greetings, isShown]);
}

/** 12.0, 12.5 or 12.25. */
const yuan = (sum: number) => (Number.isInteger(sum) ? sum.toFixed(1) : String(Number(sum.toFixed(2))));

function Income({ greetings }: { greetings: ChatNewMessageController }) {
  const { status, latestIncome } = greetings;
  return (
    <View style={s.card}>
      <Gradient colors={gradients.festive} direction="diagonal" style={s.income}>
        <View>
          <Txt size={14} color={colors.white}>
            今日收益 (元)
          </Txt>
          <View style={s.sums}>
            <Txt size={34} weight={700} color={colors.white} style={s.number}>
              {status ? yuan(Math.max(0, status.income)) : '…'}
            </Txt>
            {latestIncome > 0 && (
              <Txt size={18} weight={600} color={colors.gold} style={s.number}>
                +{Number(latestIncome.toFixed(2))}
              </Txt>
            )}
          </View>
        </View>
        <Img src="images/share_reward_envelope.png" width={72} height={72} fit="contain" style={s.clear} />
      </Gradient>
      <Status greetings={greetings} />
    </View>
  );
}

const trackTurnOn = click('paysayhi_tishiopenonoff');
const BROWN = colors.bronze;

/** Whether more users are being assigned, and if not, why. */
function Status({ greetings }: { greetings: ChatNewMessageController }) {
  const { stateBar, status, turning } = greetings;
  const [isExplained, setExplained] = useState(false);
  const texts = greetingTexts();
  const explanation = { coolDown: texts.coolDown, limit: texts.limit, finding: '', turnOff: '' }[stateBar];
  const words = {
    finding: '正在为你分配交友用户…',
    coolDown: `今日已回复用户数已超过${status?.count ?? 0}个，${status?.cdTime ?? 0}分钟后再分配用户`,
    limit: '今日分配用户已达上限',
    turnOff: '开启匹配，系统才会向你推荐用户哦',
  }[stateBar];
  const turnOn = () => {
    trackTurnOn();
    void turning.run();
  };
  return (
    <View style={s.status}>
      <View style={s.line}>
        <Txt size={14} color={BROWN} style={s.words}>
          {status ? words : '…'}
        </Txt>
        {stateBar === 'finding' && <ActivityIndicator size={w(18)} color={colors.accentSoft} style={s.searching} />}
        {status && stateBar === 'turnOff' && (
          <JhButton text="开启" act={turning} width={60} onPressed={turnOn} size="small" />
        )}
        {!!explanation && (
          <Tap
            role="button"
            aria-label="为什么"
            aria-expanded={isExplained}
            onPress={() => setExplained(!isExplained)}
            style={s.why}
          >
            <Icon name="question-fill" size={18} color={BROWN} />
          </Tap>
        )}
      </View>
      {isExplained && !!explanation && (
        <Txt size={12} color={BROWN} style={s.explanation}>
          {explanation}
        </Txt>
      )}
    </View>
  );
}

interface TalksProps {
  title: string;
  rows: readonly ImConversationItemController[];
  /** Shown while there are no rows. */
  children: ReactNode;
}

function Talks({ title, rows, children }: TalksProps) {
  return (
    <View style={s.talks}>
      <Txt size={16} weight={600} color={colors.ink} style={s.title}>
        {title}({rows.length})
      </Txt>
      {rows.length ? rows.map((row) => <ConversationRow key={row.key} row={row} look={greetingLook} />) : children}
    </View>
  );
}

const Nobody = ({ words, hint }: { words: string; hint?: string }) => (
  <View style={s.nobody}>
    <Icon name="chat-circle-dots-duotone" size={30} color={colors.accentSoft} />
    <View>
      <Txt size={14} color={colors.muted}>
        {words}
      </Txt>
      {hint && (
        <Txt size={12} color={colors.faint}>
          {hint}
        </Txt>
      )}
    </View>
  </View>
);

const s = sheet({
  page: { paddingBottom: 82 },
  card: { marginHorizontal: 16, marginTop: 8, borderRadius: 20, overflow: 'hidden', backgroundColor: colors.cream },
  income: {
    height: 112,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  sums: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  number: { fontFamily: numerals },
  clear: { backgroundColor: 'transparent' },
  status: { paddingLeft: 20, paddingRight: 12 },
  line: { minHeight: 46, paddingVertical: 6, flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flex: 1 },
  searching: { marginRight: 8 },
  why: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  explanation: { paddingRight: 8, paddingBottom: 14, lineHeight: 18 },
  talks: { paddingTop: 22 },
  title: { paddingHorizontal: 16, marginBottom: 6 },
  nobody: { height: 84, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10 },
});
