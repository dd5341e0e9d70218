/*
 * Opens a sheet with two pages, one for the singer's own songs and one for the gift they cost. The
 * tab bar stands in the place of the sheet's title and shares one controller with the pages, so a
 * tap on a tab and a change of page stay in step.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { H_Tab, H_TabBar } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import { trackSongDiangeshezhi } from '#/control/track/track_song';
import type { RoomController } from '#/features/room/room_controller';
import { LiveRoomRequestMusicInputMusicPage } from './own_songs_page';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import { LiveRoomRequestMusicGiftSetPage } from './song_gift_page';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** Lets the singer choose the songs that others can ask for, and the gift that they cost at least. */
export function showSingerSettings({ songRequests: songs }: RoomController) {
  trackSongDiangeshezhi();
  // The tap is tracked even if the room has no song requests, but no sheet opens then.
  if (songs) void showSongSheet(<LiveRoomRequestMusicSetPop songs={songs} />);
}

function LiveRoomRequestMusicSetPop({ songs }: { songs: LiveRoomRequestMusicController }) {
  // Created once by the state initializer, so that redraws keep the open tab.
  const [tabs] = useState(() => new TabController());
  const bar = (
    <View style={s.tabs}>
      <H_TabBar
        tabs={['歌单设置', '点歌礼物'].map((name) => (
          <View key={name} style={s.tab}>
            <H_Tab text={name} />
          </View>
        ))}
        controller={tabs}
        labelColor={colors.ink}
        unselectedLabelColor={colors.muted}
        labelStyle={{ size: 16, weight: 500 }}
        unselectedLabelStyle={{ size: 16, weight: 400 }}
        labelPadding={0}
        indicator={{ color: colors.accent, width: 3, length: 14 }}
      />
    </View>
  );
  // The pages must come in the order of the tab names above, since only their place links them.
  return (
    <LiveRoomChooseSongFrame hideBack title={bar}>
      <H_TabBarView controller={tabs}>
        <LiveRoomRequestMusicInputMusicPage songs={songs} />
        <LiveRoomRequestMusicGiftSetPage />
      </H_TabBarView>
    </LiveRoomChooseSongFrame>
  );
}

/**
 * Two tabs of 110 fill the bar's 220 exactly; labelPadding is 0 so that nothing is added to them.
 */
const s = sheet({ tabs: { width: 220 }, tab: { width: 110, alignItems: 'center' } });
