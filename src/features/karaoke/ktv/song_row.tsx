/*
 * Draws one song as a row for all the lists of songs, with `kind` deciding what stands beside the
 * title and at the right end. Rows follow `chat.songs`, and the mark of the song being sung
 * follows `chat.video` as well.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import type { SongModel } from '#/model/song';
import type { ChatViewProps } from '../in_karaoke';

interface SongProps extends ChatViewProps {
  song: SongModel;
}

interface RowProps extends SongProps {
  /**
   * Only 'readyToSing' has no button; there `isFirst` lets the first row carry the singing mark.
   * 'alreadySing' changes the button's word, and 'introduce' hides who asked for the song.
   */
  kind: 'introduce' | 'search' | 'readyToSing' | 'alreadySing';
  isFirst?: boolean;
}

export function SongItemWrap({ chat, song, kind, isFirst }: RowProps) {
  useRedraw(chat.songs);
  return (
    <View style={s.row}>
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.title}>
            {song.songTitle}
          </Txt>
          {kind !== 'introduce' && song.singUid > 0 && <Requester song={song} />}
        </View>
        <Txt size={12} color={colors.faint} lines={1}>
          {song.singer}
        </Txt>
      </View>
      {kind === 'readyToSing' ? (
        isFirst && <SingingMark chat={chat} song={song} />
      ) : (
        <ChooseButton chat={chat} song={song} verb={kind === 'alreadySing' ? '重唱' : '点歌'} />
      )}
    </View>
  );
}

const Requester = ({ song }: { song: SongModel }) => (
  <View style={s.requester}>
    <Img src={song.singPortrait} width={20} height={20} radius={10} placeholder="images/avatar_default.png" />
    <Txt size={12} color={colors.muted} lines={1} style={s.nick}>
      {song.singNick}
    </Txt>
  </View>
);

function SingingMark({ chat: { video }, song }: SongProps) {
  // The row itself listens only to `chat.songs`, so without this the mark would miss a change of
  // song.
  useRedraw(video);
  // `currentPlaySong` is set when the countdown starts, so the mark is there before the first
  // note.
  if (video.currentPlaySong?.id !== song.id) return null;
  return (
    <View style={s.singing}>
      <Svga src="images/ktv_singing.svga" style={s.bars} />
      <Txt size={12} color={colors.accent}>
        正在演唱
      </Txt>
    </View>
  );
}

function ChooseButton({ chat: { songs }, song, verb }: SongProps & { verb: string }) {
  const isChosen = song.chooseStatus === 1;
  // All rows share the one `choosing` act; `to` tells by song id which row a run belongs to.
  return (
    <JhButton
      text={isChosen ? '已点' : verb}
      kind={isChosen ? 'quiet' : 'soft'}
      width={64}
      act={songs.choosing}
      to={song.id}
      onPressed={() => void songs.clickSong(song)}
      size="small"
    />
  );
}

/**
 * Shrinking is weighted by width: if a title of 200 and a requester of 100 are 40 too wide
 * together, the factors 1 and 2 take 20 from each.
 */
const s = sheet({
  row: { height: 71, paddingHorizontal: 16, gap: 12, flexDirection: 'row', alignItems: 'center' },
  about: { flex: 1, gap: 4 },
  line: { height: 21, gap: 8, flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 1 },
  requester: { flexShrink: 2, gap: 4, flexDirection: 'row', alignItems: 'center' },
  nick: { flexShrink: 1 },
  singing: { gap: 4, flexDirection: 'row', alignItems: 'center' },
  bars: { width: 20, height: 20 },
});
