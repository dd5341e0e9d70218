import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useEvent, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { BadgeManager } from '#/control/badge_manager';
import { trackVisitTabClick, trackVisitTabShow } from '#/control/track/track_visitors';
import { SocialHeadWidget } from '#/features/conversations/social_head';
import { Dadavav } from '#/model/dadavav';
import { VisitorNewNoAvatarPage } from './masked_visitors';
import { VisitorNewSimpleListItem } from './visitor_row';
import { VisitorNewHasAvatarPage } from './visitors_in_clear';
import { beginsDay, useRefreshAtReturn, Visited } from './visits';

const TITLES = ['谁看过我', '我看过谁'];

/** Who visited the user's page, and whose pages the user visited. */
export default function VisitorNewPage({ fromPage }: { fromPage: string }) {
  const [tabs] = useState(() => new TabController());
  const [hasAvatar, setHasAvatar] = useState(Dadavav.instance.currentLogonUser?.defaultPortrait === 0);
  useEvent('current_user_info.update', (me) => setHasAvatar(me.hasOwnPortrait));
  /** How often each tab was opened. */
  const [visits, setVisits] = useState([1, 0]);
  useEffect(() => {
    trackVisitTabShow[0]();
    BadgeManager.instance.setBadgeCount('visitorUnread', 0);
  }, []);
  const turned = (tab: number) => {
    trackVisitTabShow[tab]?.();
    setVisits(visits.map((count, i) => (i === tab ? count + 1 : count)));
  };
  return (
    <View style={s.page}>
      <SocialHeadWidget fromPage={fromPage}>
        <View style={s.tabs}>
          <H_TabBar
            tabs={TITLES.map((title) => <H_Tab key={title} text={title} />)}
            controller={tabs}
            {...pageTabs}
            onTap={(tab) => trackVisitTabClick[tab]?.()}
          />
        </View>
      </SocialHeadWidget>
      <H_TabBarView controller={tabs} onPageChanged={turned}>
        <View style={s.page}>
          {hasAvatar ? <VisitorNewHasAvatarPage /> : <VisitorNewNoAvatarPage visit={visits[0]} />}
        </View>
        <VisitorNewWhoIHaveSeen visit={visits[1]} />
      </H_TabBarView>
    </View>
  );
}

function VisitorNewWhoIHaveSeen({ visit }: { visit?: number }) {
  const list = useModel(() => new Visited());
  useRefreshAtReturn(list, visit);
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      row={(user, i) => <VisitorNewSimpleListItem userInfo={user} isDisplayTime={beginsDay(user, list.rows[i - 1])} />}
    />
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  /** The height of a page title. */
  tabs: { flex: 1, height: 41, marginTop: -1, alignSelf: 'flex-start', alignItems: 'center' },
});
