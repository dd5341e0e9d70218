import { useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { H_Tab, H_TabBar, pageTabs } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import type { AuctionRelationPageShowType } from '#/model/auction';
import { isMe } from '#/model/dadavav';
import { AuctionRelationItemCard } from './relation_item_card';
import { AuctionRelations } from './relations';

/** The relations that sold wishes have made: the user's followers and bosses, or another user's followers. */
export default function AuctionRelationPage({ targetId }: { targetId: number }) {
  const isOwn = isMe(targetId);
  const isKnown = targetId > 0;
  return (
    <View style={s.page}>
      <CommonHeaderWidget title={isOwn ? '我的关系' : isKnown ? '跟班列表' : ''} />
      {isOwn ? <OwnRelations targetId={targetId} /> : isKnown && <Relations type="otherRelation" targetId={targetId} />}
    </View>
  );
}

function OwnRelations({ targetId }: { targetId: number }) {
  const [controller] = useState(() => new TabController());
  return (
    <>
      <View style={s.tabs}>
        <H_TabBar
          tabs={['我的跟班', '我的老板'].map((title) => (
            <View key={title} style={s.tab}>
              <H_Tab text={title} />
            </View>
          ))}
          controller={controller}
          labelPadding={0}
          {...pageTabs}
        />
      </View>
      <H_TabBarView controller={controller}>
        <Relations type="myRelation" targetId={targetId} />
        <Relations type="myBossRelation" targetId={targetId} />
      </H_TabBarView>
    </>
  );
}

function Relations({ type, targetId }: { type: AuctionRelationPageShowType; targetId: number }) {
  const list = useModel(() => new AuctionRelations(type, targetId));
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      picture="images/noFriendsPlace.png"
      row={(relation) => <AuctionRelationItemCard list={list} relation={relation} />}
    />
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  tabs: { height: 46, alignItems: 'center', borderBottomWidth: 0.5, borderColor: colors.line },
  tab: { width: 187, alignItems: 'center' },
});
