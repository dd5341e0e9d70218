import { useState } from 'react';
import { View } from 'react-native';
import type { ChangeType } from '#/api/pay_action';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ExchangeCard } from './exchange_card';

const SOURCES: Record<ChangeType, string> = { coin: '我的账户', gold: '现金红包' };

/** Turns the money of either wallet into diamonds. The rest of the app hears of it as of a payment. */
export function BillToDiamondWidget() {
  const [from, setFrom] = useState<ChangeType>('coin');
  return (
    <ExchangeCard from={from} label="余额：" event="morva_pay_callback">
      <View style={s.head}>
        <Img src="images/exchange_diamond_top_bg.png" width={300} height={104} style={s.ground} />
        <Txt size={18} weight={600} color={colors.gold} style={s.title}>
          兑换钻石
        </Txt>
        <View style={s.sources}>
          {(['coin', 'gold'] as const).map((source) => (
            <Tap
              key={source}
              role="tab"
              aria-selected={source === from}
              onPress={() => setFrom(source)}
              style={s.source}
            >
              <Txt size={16} weight={600} color={colors.white} style={source !== from && s.faded}>
                {SOURCES[source]}
              </Txt>
              <Img
                src={source === from ? 'images/exchange_diamond_bottom_choose.png' : undefined}
                width={15}
                height={7}
                style={s.clear}
              />
            </Tap>
          ))}
        </View>
      </View>
    </ExchangeCard>
  );
}

const s = sheet({
  head: { height: 104, alignItems: 'center' },
  ground: { position: 'absolute', backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  title: { marginTop: 16 },
  sources: { flexDirection: 'row', alignSelf: 'stretch', marginTop: 10 },
  source: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center', gap: 3 },
  faded: { opacity: 0.6 },
});
