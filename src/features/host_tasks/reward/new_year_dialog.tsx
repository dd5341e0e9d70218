import { useEffect, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { roomAction } from '#/api/room_action';
import { showDialog, useRoute } from '#/base/navigation';
import { field, record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { readEach } from '#/utils/read_each';
import { ScollNumWidget } from './scroll_num';

/** Shows a host the red packet that a round of the new year's activity has brought, and who gave most for it. */
export const showHostReward = (round: number) =>
  void showDialog(<NewYearDialogWidget round={round} />, { dismissible: false });

class Sender extends record({ portrait: text(''), nick: text(''), score: field(String, '0') }) {}

interface Reward {
  yuan: number;
  senders: readonly Sender[];
}

function NewYearDialogWidget({ round }: { round: number }) {
  const route = useRoute();
  const [known, setKnown] = useState<Reward | 'nothing'>();
  useEffect(() => void loadReward(round).then((reward) => setKnown(reward ?? 'nothing')), [round]);
  const { yuan, senders } = typeof known === 'object' ? known : { yuan: 0, senders: [] };
  return (
    <View style={s.card}>
      <Img src="images/new_year_dialog_bg.png" width={375} height={436} style={s.ground} />
      <Txt size={24} weight={700} color={GOLD} style={s.title}>
        恭喜获得
      </Txt>
      <View style={s.amount}>{known ? yuan > 0 && <Amount yuan={yuan} /> : <ActivityIndicator color={GOLD} />}</View>
      <View style={s.senders}>
        {senders.slice(0, 3).map((sender, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are places
          <SenderRow key={i} sender={sender} place={PLACES[i] ?? ''} />
        ))}
      </View>
      <Tap sinks guard role="button" aria-label="开心收下" onPress={() => route.close()}>
        <Img src="images/new_year_dialog_btn.png" width={201} height={63} style={s.clear} />
      </Tap>
      <Txt size={12} color={colors.pale}>
        红包自动存入余额中，可在钱包中查看
      </Txt>
    </View>
  );
}

async function loadReward(round: number): Promise<Reward | undefined> {
  const answer = await roomAction.getNewYearRewardDialogShow(round);
  return answer.read(({ reward, list }) => ({ yuan: Number(reward ?? 0), senders: readEach(list, Sender) }));
}

/** The two digits before the point and the two behind it, of which the last comes to rest first. */
export function digitsOf(yuan: number): number[] {
  const cents = Math.round(yuan * 100); // 1.15 × 100 is less than 115
  return [1000, 100, 10, 1].map((unit) => Math.trunc(cents / unit) % 10);
}

const Amount = ({ yuan }: { yuan: number }) => (
  <View role="img" aria-label={`${yuan}元`} style={s.digits}>
    {digitsOf(yuan).map((digit, i) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they are places
      <View key={i} style={s.digits}>
        {i === 2 && <View style={s.point} />}
        <ScollNumWidget digit={digit} cycles={6 - i} duration={(6 - i) * 1000} />
      </View>
    ))}
  </View>
);

const PLACES = ['first', 'second', 'third'];

const SenderRow = ({ sender: { portrait, nick, score }, place }: { sender: Sender; place: string }) => (
  <View style={s.sender}>
    <Img src={`images/new_year_icon_${place}.png`} width={24} height={24} style={s.clear} />
    <Img src={portrait} width={32} height={32} radius={16} placeholder="images/avatar_default.png" />
    <Txt size={14} weight={500} color={colors.ink} lines={1} style={s.nick}>
      {nick}
    </Txt>
    <Txt size={12} color={colors.muted}>
      送礼数量：{score}
    </Txt>
  </View>
);

const GOLD = colors.gold;

const s = sheet({
  card: { width: 375, height: 436, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  title: { marginTop: 34, lineHeight: 36 },
  amount: { height: 56, marginTop: 22, marginBottom: 31, justifyContent: 'center' },
  digits: { flexDirection: 'row', alignItems: 'flex-end', gap: 5 },
  point: { width: 7, height: 7, marginHorizontal: 1.5, backgroundColor: GOLD },
  senders: { width: 299, height: 130, paddingHorizontal: 14, marginBottom: 8, justifyContent: 'space-evenly' },
  sender: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  nick: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
