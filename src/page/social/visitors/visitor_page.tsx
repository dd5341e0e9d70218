import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useEvent, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { trackVisitTabClick, trackVisitTabShow } from '#/control/track/track_visitors';
import { SocialHeadWidget } from '#/features/conversations/social_head';
import { Dadavav } from '#/model/dadavav';
import { VisitorNewNoAvatarPage } from './masked_visitors';
import { VisitorNewSimpleListItem } from './visitor_row';
import { VisitorNewHasAvatarPage } from './visitors_in_clear';
import { beginsDay, seeVisitors, useNewAtReturn, Visited } from './visits';

const TITLES = ['谁看过我', '我看过谁'];

/** Who looked at the user, and at whom he looked. */
export default function VisitorNewPage({ fromPage }: { fromPage: string }) {
  const [tabs] = useState(() => new TabController());
  const [hasAvatar, setHasAvatar] = useState(Dadavav.instance.currentLogonUser?.defaultPortrait === 0);
  useEvent('current_user_info.update', (me) => setHasAvatar(me.hasOwnPortrait));
  /** How often each tab was opened. */
  const [turns, setTurns] = useState([1, 0]);
  useEffect(() => {
    trackVisitTabShow[0]();
    seeVisitors();
  }, []);
  const turned = (tab: number) => {
    trackVisitTabShow[tab]?.();
    setTurns(turns.map((turn, i) => (i === tab ? turn + 1 : turn)));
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
          {hasAvatar ? <VisitorNewHasAvatarPage /> : <VisitorNewNoAvatarPage turn={turns[0]} />}
        </View>
        <VisitorNewWhoIHaveSeen turn={turns[1]} />
      </H_TabBarView>
    </View>
  );
}

function VisitorNewWhoIHaveSeen({ turn }: { turn?: number }) {
  const list = useModel(() => new Visited());
  useNewAtReturn(list, turn);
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
  /** As high as a title. */
  tabs: { flex: 1, height: 41, marginTop: -1, alignSelf: 'flex-start', alignItems: 'center' },
});
