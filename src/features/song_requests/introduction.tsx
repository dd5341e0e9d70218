import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { NotLoaded } from '#/components/not_loaded';
import { chooseSongConfig } from './song_config';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';

interface PageProps {
  title: string;
  /** The key of the picture's address. */
  picture: 'requestMusicRoomIntroduce' | 'requestMusicRoomInsertIntroduce';
}

/** Explains song requests. */
export const showIntroduction = () => show({ title: '说明', picture: 'requestMusicRoomIntroduce' });
/** Explains how a song comes first. */
export const showJumpIntroduction = () => show({ title: '插队设置说明', picture: 'requestMusicRoomInsertIntroduce' });

const show = (page: PageProps) => void showSongSheet(<LiveRequestMusicIntroducePage {...page} />);

function LiveRequestMusicIntroducePage({ title, picture }: PageProps) {
  const [src, setSrc] = useState<string>();
  const load = () => void chooseSongConfig().then((config) => setSrc(config?.[picture] ?? ''));
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(load, []);
  return (
    <LiveRoomChooseSongFrame title={title}>
      {src === '' ? (
        <NotLoaded isLarge what="说明" retry={load} style={s.nothing} />
      ) : (
        <ScrollView contentContainerStyle={{ paddingBottom: screen.bottom }}>
          {!!src && <Img src={src} width={375} />}
        </ScrollView>
      )}
    </LiveRoomChooseSongFrame>
  );
}

const s = sheet({ nothing: { flex: 1 } });
