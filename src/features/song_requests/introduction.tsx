import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NotLoaded } from '#/components/not_loaded';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** How song requests work, and what it means to come first: as the server's pictures tell it. */
export const showIntroduction = (songs: LiveRoomRequestMusicController) =>
  show('说明', () => songs.getRequestMusicIntroduceImageUrl());
export const showJumpIntroduction = (songs: LiveRoomRequestMusicController) =>
  show('插队设置说明', () => songs.getRequestMusicInsertIntroduceImageUrl());

interface PageProps {
  title: string;
  ask: () => Promise<string>;
}

const show = (title: string, ask: PageProps['ask']) =>
  void showSongSheet(<LiveRequestMusicIntroducePage title={title} ask={ask} />);

function LiveRequestMusicIntroducePage({ title, ask }: PageProps) {
  const [picture, setPicture] = useState<string>();
  const load = () => void ask().then(setPicture);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(load, []);
  return (
    <LiveRoomChooseSongFrame title={title}>
      {picture === '' ? (
        <NotLoaded what="说明" retry={load} look={{ ink: colors.ink, soft: colors.muted }} style={s.nothing} />
      ) : (
        <ScrollView contentContainerStyle={{ paddingBottom: screen.bottom }}>
          {!!picture && <Img src={picture} width={375} />}
        </ScrollView>
      )}
    </LiveRoomChooseSongFrame>
  );
}

const s = sheet({ nothing: { flex: 1 } });
