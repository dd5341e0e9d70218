import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, homeGround } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import {
  trackAttentionClickNotice,
  trackAttentionPageDynamicMaidian,
  trackClickPublishDynamic,
  trackDynamicV2Baoguang,
} from '#/control/track/track_dynamic';
import { DynamicCard } from '#/features/moments/dynamic_card';
import { DynamicNoticeWidget } from '#/features/moments/notice_entry';
import { PublishButton } from '#/features/moments/publish_button';
import type { DynamicInfo } from '#/model/moment';
import { AttentionPageController } from './attention_state';
import { AttentionLiveList } from './live_list';

/** The tab 关注: who is live among the people whom the user follows, and their moments. */
export default function AttentionPage() {
  const state = useModel(() => new AttentionPageController());
  const { rows } = state;
  return (
    <Gradient colors={homeGround} direction="down" style={s.page}>
      <View style={s.header}>
        <Txt size={24} weight={700} color={colors.ink}>
          关注
        </Txt>
        <View style={s.entries}>
          <DynamicNoticeWidget onOpened={trackAttentionClickNotice} />
          <PublishButton onTap={trackClickPublishDynamic} />
        </View>
      </View>
      <View style={s.list}>
        <RowsView
          list={state.followed}
          data={rows}
          onRefresh={state.refresh}
          header={<Head state={state} />}
          row={(moment, i) => <Card state={state} moment={moment} index={i} isLast={i === rows.length - 1} />}
          onShown={(_, i) => {
            const { length } = state.followed.rows;
            trackDynamicV2Baoguang(i < length ? i : i - length);
            if (i < length) trackAttentionPageDynamicMaidian(i);
          }}
          nobody="关注喜欢的人，第一时间看到TA的动态"
          hint="去“暖柚”看看附近的人吧"
        />
      </View>
    </Gradient>
  );
}

function Head({ state: { followed, followsAnybody, live } }: { state: AttentionPageController }) {
  const isSilent = followed.isKnown && !followed.rows.length && followsAnybody && !live.length;
  return (
    <>
      <AttentionLiveList liveList={live} />
      {live.length > 0 && followed.rows.length > 0 && (
        <Txt size={18} weight={600} color={colors.ink} style={s.section}>
          动态
        </Txt>
      )}
      {isSilent && (
        <Txt size={14} color={colors.faint} style={s.silent}>
          关注的人还没发过动态
        </Txt>
      )}
    </>
  );
}

const Introduction = () => (
  <Gradient colors={[colors.blush, `${colors.blush}00`]} direction="down" style={s.introduction}>
    <Txt size={18} weight={600} color={colors.ink}>
      向你推荐
    </Txt>
  </Gradient>
);

interface CardProps {
  state: AttentionPageController;
  moment: DynamicInfo;
  index: number;
  isLast: boolean;
}

function Card({ state, moment, index, isLast }: CardProps) {
  const before = state.followed.rows.length;
  const place = { moment, headerShowType: 'attention', isLastDynamic: isLast } as const;
  if (index < before) return <DynamicCard {...place} index={index} fromPage="attention_page" showUserRelation />;
  return (
    <>
      {index === before && <Introduction />}
      <DynamicCard {...place} index={index - before} fromPage="acquaintance_introduce" />
    </>
  );
}

const s = sheet({
  page: { flex: 1 },
  header: {
    height: 54,
    marginTop: screen.top / w(1) + 12,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  entries: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  list: {
    flex: 1,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  section: { marginHorizontal: 16, marginTop: 14 },
  silent: { paddingVertical: 16, textAlign: 'center' },
  introduction: { height: 48, paddingHorizontal: 16, justifyContent: 'center' },
});
