import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { lookOf } from '#/components/kind_looks';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { HeadTag } from '#/features/room/head_tag';
import { RoomNoticeTag } from '#/features/room/notice_tag';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { RankingGapWidget } from './ranking_gap';

const [DAY, WEEK] = [0, 1];
const FIRST_GAP = 5000;

/** The host's places on the gift lists of the week and the day. A tap shows the list. */
function CharmListTagWidget({ room: { ranks, roomInfo, kind } }: RoomViewProps) {
  const [cameAt] = useState(Date.now);
  useRedraw(ranks);
  if (isProfitHidden()) return null;
  const { day, week } = ranks;
  const colon = lookOf(roomInfo.roomType).isBrief ? ' ' : '：';
  const hasNotice = kind.seating !== 'pair';
  return (
    <View style={s.tags}>
      {week?.receiveRank !== -1 && (
        <HeadTag
          text={`周榜${colon}${placeText(week?.receiveRank ?? 0)}`}
          icon="charm_new_icon"
          onPress={() => openList('week_charm_click', WEEK, week?.receiveListType)}
        />
      )}
      {day && day.receiveRank !== -1 && (
        <View style={s.day}>
          <HeadTag
            text={`日榜${colon}${placeText(day.receiveRank)}`}
            onPress={() => openList('day_charm_click', DAY, day.receiveListType)}
          />
          {day.receiveRank > 1 && day.receiveRank < 100 && (
            <View style={s.gap}>
              <RankingGapWidget
                gap={day.receiveLastGap}
                maxWidth={hasNotice ? 104 : 86}
                first={cameAt + FIRST_GAP - Date.now()}
              />
            </View>
          )}
        </View>
      )}
      {hasNotice && <RoomNoticeTag roomInfo={roomInfo} />}
    </View>
  );
}

export const rankViews = { underHost: CharmListTagWidget } satisfies FeatureViews;

export const placeText = (place: number) => (place < 1 || place > 99 ? '99+' : String(place));

function openList(event: string, day_type: number, level_type = 0) {
  maidianApi.upload(event, 'click');
  const about = { day_type, level_type, view_mode: 'half_screen', half_screen: 'true' };
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/innerapp-2020/rank-list/index.html', about));
}

const s = sheet({
  tags: { flexDirection: 'row', gap: 5 },
  /** Above the tags beside it, over which the gap spreads. */
  day: { zIndex: 1 },
  /** Over the day's tag, which takes the taps. */
  gap: { position: 'absolute', left: 0, top: 0, pointerEvents: 'none' },
});
