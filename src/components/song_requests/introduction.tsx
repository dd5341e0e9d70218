import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { Img } from '#/base/views/img';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

export const showIntroduction = (songs: LiveRoomRequestMusicController) =>
  void showSongSheet(<LiveRequestMusicIntroducePage songs={songs} />);

/** How song requests work, as the server's picture tells it. */
function LiveRequestMusicIntroducePage({ songs }: { songs: LiveRoomRequestMusicController }) {
  const [picture, setPicture] = useState('');
  useEffect(() => void songs.getRequestMusicIntroduceImageUrl().then(setPicture), [songs]);
  return (
    <LiveRoomChooseSongFrame title="说明">
      <ScrollView>{!!picture && <Img src={picture} width={375} />}</ScrollView>
    </LiveRoomChooseSongFrame>
  );
}
