import { View } from 'react-native';
import { toastFailure } from '#/api/request';
import { nav, showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CloseCorner } from '#/components/close_corner';
import { Card, Words } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';

/** Tells the owner the rules of a game and begins it. */
export const askToOpen = (room: RoomController) => void showDialog(<AngelConfirmDialog room={room} />);

function AngelConfirmDialog({ room: { angels } }: RoomViewProps) {
  const route = useRoute();
  const open = async () => {
    const answer = await angels?.start.run();
    if (!answer) return;
    if (answer.errorCode !== 0) toastFailure(answer);
    nav.remove(route); // not `close`: the opening view may already lie over this dialog
  };
  return (
    <Card width={315}>
      <View style={s.content}>
        <Txt size={18} weight={600} color={colors.ink} style={s.title}>
          开启天使场
        </Txt>
        {RULES.map((text) => (
          <Words key={text} size={14} color={colors.muted} style={s.words}>
            {text}
          </Words>
        ))}
        <JhButton text="我已确认，开启天使" act={angels?.start} onPressed={open} />
      </View>
      <CloseCorner />
    </Card>
  );
}

const RULES = [
  '请确定所有参与天使场的嘉宾已在麦上，天使场进行中途其余嘉宾不能上麦。天使进行中由房主进行场控、引导PK，直至达成出天使条件再由房主操控出天使，视为天使成功。',
  '天使场时长为180分钟，到期未出天使或中途关闭直播间视为失败，每自然月累计失败3次则本月内禁止再次开启天使。本场获得3分（天使积分详见天使手册）及以上的嘉宾为天使，将获得头像框奖励。且本场榜一（大于5200钻）为天使守护，获得天使守护对应奖励。',
];

const s = sheet({
  content: { padding: 22, gap: 14 },
  title: { textAlign: 'center' },
  words: { textAlign: 'left' },
});
