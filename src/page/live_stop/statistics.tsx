import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { LiveData } from '#/model/live_data';
import { yuan } from '#/model/yuan';
import { getLiveTime } from '#/utils/time_util';

export const Items = ({ children }: { children: ReactNode }) => <View style={s.row}>{children}</View>;

export const UNKNOWN = '…';

/** The duration, as `textOf` writes it. */
export const timeOf = (data: LiveData | undefined, textOf = getLiveTime) =>
  data?.duration === undefined ? UNKNOWN : textOf(data.duration);

/** A broadcast in numbers. */
export const Statistics = ({ data }: { data?: LiveData }) => (
  <Items>
    <Item name="观看人数">{data?.audienceCount ?? UNKNOWN}</Item>
    <Item name="直播时长">
      {timeOf(data)
        .split(/(:)/)
        .map((part, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: parts of a time have no other name
          <Txt key={i} size={part === ':' ? 18 : undefined}>
            {part}
          </Txt>
        ))}
    </Item>
    {!isProfitHidden() && <Item name="收入(元)">{yuan(data?.money)}</Item>}
  </Items>
);

export const Item = ({ name, children }: { name: string; children: ReactNode }) => (
  <View style={s.item}>
    <Txt size={24} weight={700} color={colors.white} style={s.value}>
      {children}
    </Txt>
    <Txt size={12} color={colors.pale}>
      {name}
    </Txt>
  </View>
);

const s = sheet({
  row: { flexDirection: 'row' },
  item: { flex: 1, alignItems: 'center', gap: 7 },
  value: { fontVariant: ['tabular-nums'] },
});
