/*
 * Lays out the buttons under the film according to the user's part: the singer, a manager or a
 * listener. `CELLS` maps that part to small components, each of which passes its tap on to the
 * video or voice controller. Applause takes a way round: the controller emits an event, and the
 * widget here plays the animation on hearing it.
 */
import { Fragment, type ReactNode, useRef, useState } from 'react';
import { View } from 'react-native';
import { useEvent, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga, type SvgaHandle } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import type { ChatViewProps } from '../in_karaoke';

/** Below the film: what the singer, a manager or anybody else can do about the song. */
export function StageBar({ chat }: ChatViewProps) {
  useRedraw(chat); // its managers may change
  const cells = CELLS[chat.video.getBottomControlType];
  // The function's name is the key, so one row can't hold the same control twice. Lines stand only
  // between cells: three cells get two.
  return (
    <View style={s.bar}>
      {cells.map((Control, at) => (
        <Fragment key={Control.name}>
          {at > 0 && <View style={s.line} />}
          <Control chat={chat} />
        </Fragment>
      ))}
    </View>
  );
}

interface CellProps extends Acting {
  icon: string;
  label: string;
  color?: string;
  onPress: () => unknown;
  children?: ReactNode;
}

/**
 * `children` lie outside `ActWords`, directly in the tap area, so the badge is placed against the
 * whole cell.
 */
const Cell = ({ icon, label, color = colors.white, onPress, act, children }: CellProps) => (
  <Tap guard role="button" aria-label={label} onPress={onPress} style={s.cell}>
    <ActWords act={act} style={s.words}>
      <Sign icon={icon} label={label} color={color} />
    </ActWords>
    {children}
  </Tap>
);

const Sign = ({ icon, label, color }: Required<Pick<CellProps, 'icon' | 'label' | 'color'>>) => (
  <>
    <Img src={icon} width={16} height={16} style={s.clear} />
    <Txt size={14} color={color}>
      {label}
    </Txt>
  </>
);

/**
 * The voice sheet runs this same `cutting` act, so both buttons share its state.
 */
const Cut = ({ chat: { video } }: ChatViewProps) => (
  <Cell icon="images/ktv_change_song_icon.png" label="切歌" act={video.cutting} onPress={() => video.cutting.run()} />
);

const Tune = ({ chat: { voice } }: ChatViewProps) => (
  <Cell icon="images/ktv_song_set_voice.png" label="调音" onPress={voice.showSetKtvVoicePage} />
);

const Sing = ({ chat: { video } }: ChatViewProps) => (
  <Cell
    icon="images/ktv_sing_song_icon.png"
    label="我要唱歌"
    color={colors.accentSoft}
    onPress={() => video.clickChooseSong()}
  >
    {video.readyToSingCount > 0 && (
      <View style={s.badge}>
        <Txt size={10} weight={600} color={colors.white}>
          {video.readyToSingCount}
        </Txt>
      </View>
    )}
  </Cell>
);

/**
 * Has no `guard`, unlike `Cell`, because repeated taps are meant to count. `clickApplause` limits
 * the messages itself: of taps at 0, 10 and 31 seconds, the room hears of the first and the last.
 */
const Applaud = ({ chat: { video } }: ChatViewProps) => (
  <Tap role="button" aria-label="鼓掌" onPress={() => video.clickApplause()} style={s.cell}>
    <ApplauseSvgaWidget />
  </Tap>
);

/**
 * Takes two of three shares, so a listener's "我要唱歌" is about as wide as in the rows of three.
 */
const Wide = (props: ChatViewProps) => (
  <View style={s.wide}>
    <Applaud {...props} />
  </View>
);

/**
 * Must stay below the controls: they are constants, and this object reads them as the module
 * loads. `StageBar` reads it only when drawn.
 */
const CELLS = { none: [], singSing: [Cut, Tune, Sing], host: [Cut, Applaud, Sing], normal: [Wide, Sing] };

/** Each tap starts the clapping hands anew. */
function ApplauseSvgaWidget() {
  const [isPlaying, setIsPlaying] = useState(false);
  const movie = useRef<SvgaHandle>(null);
  useEvent('play_applause_svga', () => {
    setIsPlaying(true);
    // On the first tap the animation isn't mounted and the ref is empty, so the state change alone
    // brings it in. On a tap during the animation the ref is set and it is played again.
    void movie.current?.play();
  });
  // The words turn transparent instead of leaving, so the layout holds. `onDone` takes the
  // animation away and shows them again.
  return (
    <>
      <View style={[s.words, isPlaying && s.hidden]}>
        <Sign icon="images/ktv_song_applause.png" label="鼓掌" color={colors.white} />
      </View>
      {isPlaying && (
        <Svga ref={movie} src="images/ktv_applause.svga" once onDone={() => setIsPlaying(false)} style={s.hands} />
      )}
    </>
  );
}

/**
 * The hands are 100 high in a cell of 46, so they rise 54 over the film; without `pointerEvents:
 * 'none'` they could catch taps meant for what lies beneath.
 */
const s = sheet({
  bar: { height: 46, flexDirection: 'row', alignItems: 'center', backgroundColor: colors.shade },
  line: { width: 1, height: 16, backgroundColor: colors.glass },
  cell: { flex: 1, height: 46, alignItems: 'center', justifyContent: 'center' },
  wide: { flex: 2 },
  words: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  hidden: { opacity: 0 },
  clear: { backgroundColor: 'transparent' },
  hands: { position: 'absolute', bottom: 0, width: 100, height: 100, pointerEvents: 'none' },
  badge: {
    position: 'absolute',
    top: 3,
    right: 8,
    minWidth: 17,
    height: 17,
    paddingHorizontal: 3,
    borderRadius: 9,
    borderWidth: 1,
    borderColor: colors.white,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
});
