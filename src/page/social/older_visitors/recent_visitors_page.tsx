import { useEffect, useState } from 'react';
import { StatusBar, View } from 'react-native';
import { useModel } from '#/base/controller';
import { numerals } from '#/base/numerals';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { WithoutBottomWidget } from '#/base/views/list_ends';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { RowsView } from '#/components/rows_view';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackRecentCardShow, trackRecentShow } from '#/control/track/track_visitors';
import { SocialHeadWidget } from '#/features/conversations/social_head';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import { VisitDay } from '../visitors/visit_day';
import { beginsDay } from '../visitors/visits';
import { VisitorPageFillInfoTip } from './fill_info_tip';
import { LockedVisitors } from './locked_visitors';
import { CoveredVisitor, DetailedVisitor, PlainVisitor } from './recent_rows';
import { RecentVisitors } from './recent_visitors';
import { totalText } from './texts';

/** An earlier design of the visitor page: a detailed list or, on Android if the server says so, a plain one. */
export default function VisitorPage() {
  const list = useModel(() => new RecentVisitors());
  useEffect(trackRecentShow, []);
  const isPlain = hostPlatform() === 'android' && DorvZTConfigManager.instance.recentVisitorStrategy !== 1;
  if (!isPlain) return <DetailedList list={list} />;
  return (
    <View style={s.page}>
      <SocialHeadWidget title="最近访客" fromPage="" />
      {list.isKnown && list.isLocked ? (
        <LockedVisitors list={list} />
      ) : (
        <RowsView {...looks(list)} row={(user) => <PlainVisitor user={user} />} />
      )}
    </View>
  );
}

const looks = (list: RecentVisitors) => ({
  list,
  nobody: '暂时还没有人看过你呦~',
  picture: 'images/noFriendsPlace.png',
  top: 20,
  onRefresh: undefined,
  onShown: trackRecentCardShow,
  ...(list.noMore && { footer: <WithoutBottomWidget showTip={list.rows.length > 0} text="只展示最近30天的访客" /> }),
});

/** Scrolled by more than this, in design units, the page shows a plain title bar. */
const COLLAPSED = 125;

function DetailedList({ list }: { list: RecentVisitors }) {
  const [isCollapsed, setCollapsed] = useState(false);
  const isCovered = Dadavav.instance.currentLogonUser?.portraitCheck !== 1;
  return (
    <View style={s.page}>
      <RowsView
        {...looks(list)}
        header={
          <>
            <Head list={list} />
            {list.rows.length > 0 && <VisitorPageFillInfoTip />}
          </>
        }
        onScroll={(offset) => setCollapsed(offset > w(COLLAPSED))}
        row={(user, i) => (
          <>
            {beginsDay(user, list.rows[i - 1]) && <VisitDay time={user.visitorTime} divider=" " />}
            {isCovered && i > 0 ? <CoveredVisitor user={user} /> : <DetailedVisitor user={user} />}
          </>
        )}
      />
      <TitleBar isDark={isCollapsed} />
    </View>
  );
}

function TitleBar({ isDark }: { isDark: boolean }) {
  return (
    <View style={[s.bar, { paddingTop: screen.top }, isDark && s.dark]}>
      <StatusBar barStyle={isDark ? 'dark-content' : 'light-content'} />
      <BackArrow isWhite={!isDark} style={s.back} />
      <Txt size={18} weight={600} color={isDark ? colors.ink : colors.white}>
        最近访客
      </Txt>
      <View style={s.back} />
    </View>
  );
}

function Head({ list: { about, areNewTold, isKnown } }: { list: RecentVisitors }) {
  return (
    <View style={[s.head, { height: screen.top + w(165) }]}>
      <Img src="images/social_visitor_head_bg.png" fit="fill" style={s.whole} />
      <Count title="今日访客" count={isKnown ? String(about.today) : '…'} more={areNewTold ? about.newCount : 0} />
      <View style={s.line} />
      <Count title="累计访客" count={isKnown ? totalText(about.total) : '…'} />
    </View>
  );
}

const Count = ({ title, count, more = 0 }: { title: string; count: string; more?: number }) => (
  <View style={s.count}>
    <Txt size={14} color={colors.white}>
      {title}
    </Txt>
    <Txt size={16} weight={600} color={colors.white}>
      <Txt size={24} weight={700} style={s.number}>
        {count}
      </Txt>
      人{more > 0 && <Txt color={colors.pale}> +{more}</Txt>}
    </Txt>
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  dark: { backgroundColor: colors.white, borderBottomWidth: 0.5, borderColor: colors.line },
  back: { width: 56, height: 48, paddingHorizontal: 8, justifyContent: 'center' },
  head: { paddingBottom: 26, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center' },
  whole: { position: 'absolute', top: 0, left: 0, right: 0, bottom: 0 },
  line: { width: 0.5, height: 32, marginBottom: 8, backgroundColor: colors.dim },
  count: { width: 150, alignItems: 'center', gap: 4 },
  number: { fontFamily: numerals },
});
