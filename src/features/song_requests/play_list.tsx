/*
 * Shows a sheet with the song being sung on top and the waiting songs below, and leads from there
 * to what can be done with them. All state comes from the songs controller and its records; the
 * sheet keeps none of its own beyond two refs for the guides. Mounting it refreshes the records
 * and asks for the guides. What a user can do depends on the role in the room: the host sees
 * buttons to reset and to add, others one to ask for a song. Many handlers are given `close`,
 * since they take the list away before they open something else.
 */
import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import {
  trackAddSongEntranceClickEvent,
  trackQueueJumpSetupClickEvent,
  trackResetClickEvent,
  trackSongDiangebangbaoguang,
  trackSongDiangebangdaojishi,
  trackSongDiangebangdiange,
  trackSongDiangebangqa,
} from '#/control/track/track_song';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';
import { getFormatStrForIntNum } from '#/utils/amount_text';
import { showChooseSong } from './choose_song';
import { showIntroduction } from './introduction';
import { openInsertSetting } from './jump_prices';
import { editSong, endOrTip, startOrPay } from './queue_actions';
import { resetProgress } from './reset_progress';
import { LiveRoomRequestMusicPersonItemWidget as SongCard } from './song_card';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

interface SongsProps {
  songs: LiveRoomRequestMusicController;
}

/** Shows who sings and who waits. */
export function showPlayList(songs: LiveRoomRequestMusicController) {
  void showSongSheet(<LiveRoomRequestMusicPlayListPop songs={songs} />);
}

function LiveRoomRequestMusicPlayListPop({ songs }: SongsProps) {
  // The controller and its records are watched separately: the price for coming first is read from
  // the one, the rows and the current singer from the other. Without both, part of the sheet would
  // show old data.
  useRedraw(songs);
  const { records, room } = songs;
  useRedraw(records);
  const route = useRoute();
  const close = () => void route.close();
  // The refs mark what the guides point at. This one stays null for the host, who gets other
  // buttons in place of the one to ask for a song.
  const asking = useRef<View>(null);
  const singing = useRef<View>(null);
  const isHost = room.role === 'host';
  useEffect(() => {
    trackSongDiangebangbaoguang();
    // Rows that are already there can be drawn at once, and the fresh ones arrive through the
    // redraw on `records`.
    void songs.records.refresh();
    const explainSinging = () => songs.layers.guide('LiveRoomRequestMusicGuideDoing', singing);
    // The guide for the singing card is handed over as a follow-up to the first one instead of
    // being started here beside it.
    songs.layers.guide('LiveRoomRequestMusicGuideInPop', asking, explainSinging);
  }, [songs]);

  // Places are counted from 1 for the cards while the rows count from 0. Only the host's cards get
  // onEdit. The number in the title is left out when it is 0.
  return (
    <LiveRoomChooseSongFrame
      hideBack
      title={`已点歌单${records.count ? `(${records.count})` : ''}`}
      icons={<HeadIcons songs={songs} />}
    >
      <RowsView
        list={records}
        nobody="暂无待唱名单"
        picture="images/sayhi_new_empty.png"
        top={16}
        header={
          <View style={s.header}>
            <Title text="演唱中" />
            <View ref={singing} collapsable={false}>
              <Singing songs={songs} close={close} />
            </View>
            <WaitingTitle songs={songs} close={close} />
          </View>
        }
        row={(record, i) => (
          <View style={s.row}>
            <SongCard
              songs={songs}
              record={record}
              position={i + 1}
              insertGap={gapOf(songs, record)}
              onPress={() => void startOrPay(songs, record, close)}
              onEdit={isHost ? () => void editSong(songs, record, close) : undefined}
            />
          </View>
        )}
        footer={<View style={s.foot} />}
      />
      <Gradient colors={gradients.fade} direction="down" style={s.shade} />
      <View style={s.buttons}>
        {isHost ? <HostButtons songs={songs} close={close} /> : <AskButton songs={songs} view={asking} />}
      </View>
    </LiveRoomChooseSongFrame>
  );
}

/** What the song still lacks to come first, as it is shown. */
function gapOf({ insertQueueInfo }: LiveRoomRequestMusicController, { songScore }: LiveRoomMusicianSingModel) {
  const price = insertQueueInfo?.curPrice;
  // No gap is given while the price or the score is unknown, nor for a song whose score is above
  // the price. A price of 100 and a score of 30 give 70.
  if (price === undefined || songScore === undefined || songScore > price) return;
  return getFormatStrForIntNum(price - songScore);
}

/**
 * The order of the checks matters: until the records are known the stage stays blank, so that it
 * does not claim that nobody sings while the list is still loading. A current song comes next, and
 * only then the empty stage.
 */
function Singing({ songs, close }: SongsProps & { close: () => void }) {
  const { singing, count, isKnown } = songs.records;
  if (!isKnown) return <Stage text="" />;
  if (singing) return <SongCard songs={songs} record={singing} onPress={() => void endOrTip(songs, singing, close)} />;
  // The button for the countdown is kept for the room's owner, and for a queue that is not empty;
  // otherwise the stage has just its text.
  if (!songs.room.isOwner || !count) return <Stage text="暂无歌手演唱哦～" />;
  const countDown = () => {
    trackSongDiangebangdaojishi();
    void songs.layers.requestCountdown();
  };
  return (
    <Stage text="等待歌手演唱...">
      <JhButton guard text="倒计时卡点" width={104} onPressed={countDown} size="small" />
    </Stage>
  );
}

/**
 * The stage has a fixed size and is used for the blank, the empty and the waiting state alike, so
 * the rows below don't move between them.
 */
const Stage = ({ text, children }: { text: string; children?: ReactNode }) => (
  <View style={s.stage}>
    <Img src="images/live_request_music_item_bg.png" width={343} height={108} style={s.ground} />
    <Txt size={14} color={colors.faint}>
      {text}
    </Txt>
    {children}
  </View>
);

/**
 * Counts the loaded waiting rows, whereas the sheet's title uses the count of the records. An
 * ellipsis stands for the price while it has no text to show.
 */
function WaitingTitle({ songs, close }: SongsProps & { close: () => void }) {
  const { rows } = songs.records;
  // Closes the list before the price settings open. The 2 is passed to both the tracking and the
  // settings and tells this entry from the icon in the head, which passes 1.
  const edit = () => {
    trackQueueJumpSetupClickEvent(2);
    close();
    openInsertSetting(songs, 2);
  };
  return (
    <Title text={`待唱歌单${rows.length ? `(${rows.length})` : ''}`}>
      <Txt size={12} color={colors.faint}>
        当前插队需要
        <Txt size={12} weight={600} color={colors.accent}>
          {getFormatStrForIntNum(songs.insertQueueInfo?.curPrice) || '…'}
        </Txt>
        钻石
      </Txt>
      {songs.room.role === 'host' && (
        <Tap aria-label="修改插队价格" hitSlop={8} onPress={edit} style={s.edit}>
          <Img src="images/live_room_edit_insert_progress_icon.png" width={14} height={14} style={s.clear} />
        </Tap>
      )}
    </Title>
  );
}

const Title = ({ text, children }: { text: string; children?: ReactNode }) => (
  <View style={s.title}>
    <Txt size={14} weight={500} color={colors.ink} style={s.heading}>
      {text}
    </Txt>
    {children}
  </View>
);

function HeadIcons({ songs }: SongsProps) {
  const explain = () => {
    trackSongDiangebangqa();
    showIntroduction();
  };
  // Unlike the small edit button beside the waiting songs, this leaves the list open underneath.
  const setPrices = () => {
    trackQueueJumpSetupClickEvent(1);
    openInsertSetting(songs, 1);
  };
  return (
    <>
      {songs.room.role === 'host' && (
        <HeadIcon name="插队设置" picture="live_request_music_setting_icon" onPress={setPrices} />
      )}
      <HeadIcon name="说明" picture="live_room_request_music_tips_icon" onPress={explain} />
    </>
  );
}

const HeadIcon = ({ name, picture, onPress }: { name: string; picture: string; onPress: () => void }) => (
  <Tap aria-label={name} hitSlop={6} onPress={onPress}>
    <Img src={`images/${picture}.png`} width={20} height={20} style={s.clear} />
  </Tap>
);

function HostButtons({ songs, close }: SongsProps & { close: () => void }) {
  // The list goes first, so that the question asked by resetProgress does not come up over it. The
  // list therefore stays closed even if the host then says no.
  const reset = () => {
    close();
    trackResetClickEvent(0);
    void resetProgress(songs);
  };
  // Keeps the list open. The flag tells the song chooser that the host came from here, which is
  // the one difference from how other users open it.
  const add = () => {
    trackAddSongEntranceClickEvent();
    showChooseSong(songs.room, { fromHostAddPage: true });
  };
  const size = { width: 140 };
  return (
    <>
      <JhButton guard text="重置进度" kind="quiet" {...size} onPressed={reset} style={s.reset} />
      <JhButton guard text="添加歌单" {...size} onPressed={add} />
    </>
  );
}

/**
 * The ref belongs to the sheet, which passes it on to the guide.
 */
function AskButton({ songs, view }: SongsProps & { view: RefObject<View | null> }) {
  const ask = () => {
    trackSongDiangebangdiange();
    showChooseSong(songs.room);
  };
  // collapsable={false} keeps Android from flattening the wrapper away, as a view that is only
  // there for its ref might otherwise have no native counterpart to measure.
  return (
    <View ref={view} collapsable={false}>
      <JhButton guard icon="music-notes-fill" text="我要点歌" width={160} onPressed={ask} />
    </View>
  );
}

/**
 * The buttons float over the list. `foot` adds 96 units after the last row, so that it can be
 * scrolled up from under them. `shade` takes no touches and `buttons` takes them only on its
 * children, so the list can still be dragged there.
 */
const s = sheet({
  shade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 110, pointerEvents: 'none' },
  clear: { backgroundColor: 'transparent' },
  header: { paddingHorizontal: 16 },
  title: { height: 35, flexDirection: 'row', alignItems: 'center' },
  heading: { flex: 1 },
  edit: { marginLeft: 6 },
  stage: {
    width: 343,
    height: 108,
    borderRadius: 12,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
  },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  row: { paddingHorizontal: 16 },
  foot: { height: 96 },
  buttons: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 44,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 16,
    pointerEvents: 'box-none',
  },
  /** Songs pass below it. */
  reset: { borderWidth: 1, borderColor: colors.line, backgroundColor: colors.ground },
});
