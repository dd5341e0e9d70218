/*
 * Shows the moments of one user as a list of cards, with `UserMoments` as the model that holds the
 * rows and hears which of them were shown.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useEvent, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { DynamicCard } from '#/features/moments/older/dynamic_card';
import { UserMoments } from '#/features/moments/user_moments';
import type { UserInfo } from '#/model/user';
import { FirstMoment } from './first_moment';
import { tellNearby } from './user_data_state';

/** The page with all moments of a user. */
export default function UserDynamicsPage({ userInfo, fromPage }: { userInfo: UserInfo; fromPage: string }) {
  const moments = useModel(() => new UserMoments(userInfo.id));
  // Someone else's change to the timeline reaches this page through the event; the model reloads
  // and nobody waits for the result.
  useEvent('refreshTimelineData', () => void moments.refresh());
  // The effect does nothing when it starts: its cleanup makes the call, on unmount or when
  // `fromPage` changes. `tellNearby` then emits for 'recommend' and 'nearby' and stays silent for
  // other openers.
  useEffect(() => () => tellNearby(fromPage), [fromPage]);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title={userInfo.nick ? `${userInfo.nick}的动态` : '动态'} />
      <RowsView
        list={moments}
        row={(moment, i) => <DynamicCard moment={moment} position={i} fromPage="user_index" tabKey="userIndex" />}
        nobody="Ta还没有发过动态呦~"
        instead={moments.isOwnAndEmpty && <FirstMoment moments={moments} />}
        onShown={moments.shown}
        onRefresh={undefined}
      />
    </View>
  );
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.card } });
