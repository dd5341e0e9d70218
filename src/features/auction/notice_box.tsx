import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showCustomDialog } from '#/utils/common_util';
import { opened } from '#/utils/dialog_util';
import { getFirstAuctionRoomNotice, setFirstAuctionRoomNotice } from '#/utils/prefs/other_rooms';

interface NoticeProps {
  title: string;
  notice: string;
}

/** The notice that the owner has set for the room. A tap beside it closes it. */
export const openNotice = (notice: NoticeProps) =>
  opened(() => showCustomDialog(<AuctionNoticeBoxWidget {...notice} />));

function AuctionNoticeBoxWidget({ title, notice }: NoticeProps) {
  const [isHidden, setHidden] = useState(getFirstAuctionRoomNotice);
  const toggle = () => {
    setHidden(!isHidden);
    setFirstAuctionRoomNotice(!isHidden);
  };
  return (
    <View style={[s.box, { bottom: screen.bottom + w(ABOVE_BAR), maxHeight: HEIGHT }]}>
      <Txt size={16} weight={600} color={colors.ink} lines={2}>
        {title}
      </Txt>
      <ScrollView style={s.panel}>
        <Txt size={14} color={colors.muted} style={s.words}>
          {notice || '暂时没有公告'}
        </Txt>
      </ScrollView>
      <Tap role="checkbox" aria-checked={isHidden} hitSlop={8} onPress={toggle} style={s.row}>
        {isHidden ? <Img src="images/auction_notice_check.png" width={14} height={14} /> : <View style={s.ring} />}
        <Txt size={12} color={colors.muted}>
          今日不再出现
        </Txt>
      </Tap>
    </View>
  );
}

/** It lies over the messages, below the stage, and on a small phone covers some of that. */
const [STAGE, ABOVE_BAR, LEAST] = [456, 64, 180];
const HEIGHT = Math.max(w(LEAST), screen.height - screen.top - screen.bottom - w(STAGE + ABOVE_BAR));
const s = sheet({
  box: {
    position: 'absolute',
    left: 10,
    right: 10,
    padding: 14,
    borderRadius: 16,
    backgroundColor: colors.card,
  },
  panel: {
    flexGrow: 0,
    marginVertical: 10,
  },
  words: { lineHeight: 19 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5 },
  ring: { width: 14, height: 14, borderRadius: 7, borderWidth: 1, borderColor: colors.off },
});
