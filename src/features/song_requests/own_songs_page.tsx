import { type ReactNode, useState } from 'react';
import { Keyboard, ScrollView, View } from 'react-native';
import { countCharacters } from '#/base/characters';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import {
  trackSongGedanshezhishanchu,
  trackSongGedanshezhishanchuqueding,
  trackSongGedanshezhitianjia,
  trackSongGedanshezhixiangshabg,
} from '#/control/track/track_song';
import type { LiveRoomMineMusicModel } from '#/model/song_request';
import { showToastWidget } from '#/utils/toast/toast_util';
import { confirms } from './confirm';
import { OwnSongs } from './own_songs';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** Lets the singer edit the list of songs that others can ask for. */
export function LiveRoomRequestMusicInputMusicPage({ songs: requests }: { songs: LiveRoomRequestMusicController }) {
  const own = useModel(() => new OwnSongs());
  const { songs, config, hasFailed } = own;
  const [name, setName] = useState('');
  const limit = config?.setSongNameLimitNum;
  const type = (text: string) => {
    if (countCharacters(text) === limit) showToastWidget('已达最大字数');
    setName(text);
  };
  const add = () => {
    trackSongGedanshezhitianjia();
    if (name) Keyboard.dismiss();
    void own.adding.run(name, () => setName(''));
  };
  const remove = async (song: LiveRoomMineMusicModel) => {
    trackSongGedanshezhishanchu();
    if (!(await confirms(requests, { content: '确定要删除该歌曲么' }))) return;
    trackSongGedanshezhishanchuqueding();
    own.remove(song);
  };
  const moveUp = (song: LiveRoomMineMusicModel) => {
    trackSongGedanshezhixiangshabg();
    own.moveUp(song);
  };
  return (
    <BesideFields style={s.page}>
      <Title text="添加歌单" />
      <View style={s.row}>
        <View style={s.field}>
          <Img src="images/search_icon.png" width={20} height={20} style={s.clear} />
          <Input
            value={name}
            onChangeText={type}
            limit={limit}
            placeholder="输入你擅长的歌曲名字"
            size={14}
            style={s.input}
          />
          {!!name && (
            <Tap aria-label="清空" hitSlop={10} onPress={() => setName('')}>
              <Img src="images/live_request_music_close_input_icon.png" width={16} height={16} style={s.clear} />
            </Tap>
          )}
        </View>
        <JhButton text="添加" width={64} act={own.adding} onPressed={add} size="medium" />
      </View>
      <Title text="已有歌曲" />
      <ScrollView keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false}>
        {hasFailed && <NotLoaded what="歌单" retry={own.load} style={s.nothing} />}
        {songs?.map((song, i) => (
          <View key={song.songId} style={s.song}>
            <Txt size={14} lines={1} color={colors.ink} style={s.name}>
              {`${i + 1}　${song.song ?? ''}`}
            </Txt>
            {i > 0 && (
              <Button
                text="上移"
                icon={
                  <Img src="images/live_request_music_move_arrow_icon.png" width={14} height={14} style={s.clear} />
                }
                onPress={() => moveUp(song)}
              />
            )}
            <Button
              text="删除"
              icon={<Icon name="trash-fill" size={13} color={colors.faint} />}
              onPress={() => void remove(song)}
            />
          </View>
        ))}
        <View style={s.foot} />
      </ScrollView>
    </BesideFields>
  );
}

const Title = ({ text }: { text: string }) => (
  <Txt size={14} weight={500} color={colors.ink} style={s.title}>
    {text}
  </Txt>
);

const Button = ({ text, icon, onPress }: { text: string; icon: ReactNode; onPress: () => void }) => (
  <Tap role="button" hitSlop={6} onPress={onPress} style={s.button}>
    {icon}
    <Txt size={12} color={colors.muted}>
      {text}
    </Txt>
  </Tap>
);

const s = sheet({
  page: { flex: 1, paddingHorizontal: 16 },
  title: { marginTop: 16, marginBottom: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  field: {
    flex: 1,
    height: 38,
    paddingHorizontal: 12,
    borderRadius: 19,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    backgroundColor: colors.card,
  },
  input: { flex: 1, height: 38 },
  clear: { backgroundColor: 'transparent' },
  nothing: { height: 160 },
  song: {
    height: 48,
    marginBottom: 8,
    paddingLeft: 14,
    paddingRight: 6,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  name: { flex: 1 },
  button: { height: 48, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center', gap: 3 },
  foot: { height: 30 },
});
