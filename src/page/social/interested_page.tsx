import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { registry, useRedraw } from '#/base/controller';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { AllLoaded } from '#/components/all_loaded';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { FollowMeController, LikedMeController } from '#/features/conversations/interested_people';
import { PersonItem } from '#/features/conversations/person_item';
import { SocialHeadWidget } from '#/features/conversations/social_head';

const likedMe = {
  /** Kept until the logout, so that the page opens with the rows of the last visit. */
  list: () => registry.find(LikedMeController) ?? registry.put(new LikedMeController()),
  title: () => (DorvZTConfigManager.instance.isHomePageOptimizeRecommend ? '收到的招呼' : '喜欢我的人'),
  origin: 'liked_me',
  greeting: '让我们开始聊天吧～',
  interest: '喜欢',
} as const;
const follow = {
  list: () => registry.find(FollowMeController) ?? registry.put(new FollowMeController()),
  title: () => '关注我的人',
  origin: 'follow_page',
  greeting: '我刚刚关注了你，让我们开始聊天吧～',
  interest: '关注',
} as const;
const kinds = { likedMe, follow };

interface InterestedPageProps {
  kind: keyof typeof kinds;
  fromPage: string;
}

/** People who like the user, or who follow the user. */
export default function InterestedPage({ kind, fromPage }: InterestedPageProps) {
  const { title, origin, greeting, interest } = kinds[kind];
  const [list] = useState<LikedMeController | FollowMeController>(kinds[kind].list);
  useRedraw(list);
  useEffect(() => void (list.isLoading || list.refresh()), [list]);
  return (
    <View style={s.page}>
      <SocialHeadWidget title={title()} fromPage={fromPage} />
      <RowsView
        list={list}
        nobody=""
        instead={list.isKnown && !list.rows.length && <Nobody interest={interest} />}
        row={(row) => <PersonItem row={row} fromPage={origin} otherwise={greeting} />}
        onRefresh={undefined}
        {...(list.noMore && list.rows.length > 0 && { footer: <End /> })}
      />
    </View>
  );
}

const End = () => (
  <View style={[s.end, { marginBottom: screen.bottom }]}>
    <AllLoaded />
  </View>
);

function Nobody({ interest }: { interest: string }) {
  const route = useRoute();
  const upload = () => void nav.replace(route, '/personal/edit', { showType: 1 });
  return (
    <NoData
      picture="images/like_me_place_hold.png"
      text={`暂时没有收到${interest}`}
      hint={`上传3张以上生活照，收获${interest}的几率会\n翻倍哦！`}
      top={60}
    >
      <JhButton text="立即上传" width={260} onPressed={upload} />
    </NoData>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  end: { height: 70, paddingTop: 16 },
});
