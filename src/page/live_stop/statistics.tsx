import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { LiveData } from '#/model/live_data';
import { ConvertUtil } from '#/utils/common_util';
import { getLiveTime } from '#/utils/time_util';

export const Items = ({ children }: { children: ReactNode }) => <View style={s.row}>{children}</View>;

/** How a broadcast was, in numbers. */
export const Statistics = ({ data }: { data?: LiveData }) => (
  <Items>
    <Item name="观看人数">{data?.audienceCount ?? 0}</Item>
    <Item name="直播时长">
      {getLiveTime(data?.duration ?? 0)
        .split(/(:)/)
        .map((part, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: parts of a time have no other name
          <Txt key={i} size={part === ':' ? 18 : undefined}>
            {part}
          </Txt>
        ))}
    </Item>
    {!isProfitHidden() && <Item name="收入(元)">{ConvertUtil.convert(data?.money ?? 0)}</Item>}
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
