import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Portrait } from '#/components/curtain';
import type { LiveData } from '#/model/live_data';
import { Statistics } from './statistics';

/** A broadcast in numbers, with those of its songs. */
export function SongHall({ portrait, data }: { portrait?: string; data: LiveData }) {
  const { songIncome, songTime } = data;
  const lines = [
    ['一.', `本次点歌厅麦上嘉宾流水：${songIncome.songRoomIncome} 钻`],
    ['二.', `本周点歌厅麦上嘉宾流水：${songIncome.weekRoomIncome} 钻`],
    ['三.', '本周点歌厅开播时长任务'],
    ['', `需要嘉宾开播时长：${songTime.songTimeCon} 小时`],
  ];
  return (
    <View style={s.content}>
      <Txt size={24} weight={600} color={colors.white}>
        直播结束
      </Txt>
      <View style={[s.card, s.live]}>
        <View style={s.portrait}>
          <Portrait src={portrait} size={80} />
        </View>
        <Statistics data={data} />
      </View>
      <View style={s.card}>
        <Txt size={16} weight={600} color={colors.white} style={s.heading}>
          点歌厅详情
        </Txt>
        {lines.map(([prefix, text]) => (
          <View key={text} style={s.line}>
            <Txt size={14} color={colors.white} style={s.prefix}>
              {prefix}
            </Txt>
            <Txt size={14} lines={1} color={colors.white} style={s.text}>
              {text}
            </Txt>
          </View>
        ))}
        <Txt size={12} color={colors.white} style={s.note}>
          完成开播时长任务，才能获得收入奖励哦～
        </Txt>
      </View>
    </View>
  );
}

const s = {
  ...sheet({
    card: {
      alignSelf: 'stretch',
      marginTop: 14,
      padding: 20,
      borderRadius: 20,
      backgroundColor: colors.glass,
    },
    live: { marginTop: 76, paddingTop: 62 },
    portrait: { position: 'absolute', top: -43, alignSelf: 'center' },
    heading: { marginBottom: 12 },
    line: { flexDirection: 'row', height: 28, alignItems: 'center' },
    prefix: { width: 26 },
    text: { flex: 1, fontVariant: ['tabular-nums'] },
    note: { marginTop: 10 },
  }),
  content: { alignItems: 'center', paddingTop: screen.top + w(56), paddingHorizontal: w(16) } as const,
};
