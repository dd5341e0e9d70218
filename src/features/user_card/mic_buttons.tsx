import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { Act } from '#/control/act';
import { trackSongZiliaokadiange } from '#/control/track/track_song';
import { orderSongToSheet } from '#/features/song_requests/choose_song';
import { FreeMicCards } from './free_mic_cards';
import { MicInvitation } from './mic_invitation';
import type { UserCard } from './user_card';

/** For the host: invites to the mic, takes off it, gives free mic cards. For everybody: asks a user on the mic for a song. */
export function MicButtons({ card }: { card: UserCard }) {
  const invitation = useModel(() => new MicInvitation(card));
  const cards = useModel(() => new FreeMicCards(card));
  const { roomController: room, seat } = card;
  const offer = seat ? TAKE_OFF : invitation.hasInvitedToMic ? INVITED : INVITE;
  return (
    <View style={s.buttons}>
      <SongButton card={card} />
      {cards.isOffered && (
        <RoundButton
          title={cards.granted ? '已送卡' : '送麦卡'}
          icon="gift-fill"
          ground={cards.granted ? DONE : gradients.amber}
          act={cards.grant}
          onPress={() => cards.grant.run()}
        />
      )}
      {room && invitation.isOffered && (
        <RoundButton {...offer} act={invitation.change} onPress={() => invitation.change.run(room)} />
      )}
    </View>
  );
}

function SongButton({ card }: { card: UserCard }) {
  const { roomController: room, seat, route } = card;
  useRedraw(room?.songRequests);
  const pos = seat?.pos;
  if (!room?.songRequests?.liveMusicRequestSwitch || pos === undefined || card.isOwn) return null;
  const ask = () => {
    route.close();
    void orderSongToSheet(room, pos);
    trackSongZiliaokadiange();
  };
  return <RoundButton title="点歌" icon="music-notes-fill" ground={gradients.rose} onPress={ask} />;
}

const DONE = gradients.off;
const INVITE = { title: '邀上麦', icon: 'microphone-fill', ground: gradients.accent } as const;
const INVITED = { title: '已邀请', icon: 'check-bold', ground: DONE } as const;
const TAKE_OFF = { title: '抱下麦', icon: 'microphone-slash-fill', ground: gradients.violet } as const;

interface RoundButtonProps {
  title: string;
  icon: IconName;
  ground: readonly string[];
  // biome-ignore lint/suspicious/noExplicitAny: a button doesn't care what its act needs
  act?: Act<any[]>;
  onPress: () => void;
}

const RoundButton = ({ title, icon, ground, act, onPress }: RoundButtonProps) => (
  <Tap sinks role="button" aria-label={title} onPress={onPress} style={s.button}>
    <Gradient colors={ground} direction="diagonal" style={s.disc}>
      <ActWords act={act}>
        <Icon name={icon} size={17} color={colors.white} />
      </ActWords>
    </Gradient>
    <Txt size={10} color={colors.muted}>
      {title}
    </Txt>
  </Tap>
);

const s = sheet({
  buttons: { position: 'absolute', right: 8, top: 8, flexDirection: 'row' },
  button: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center', gap: 3 },
  disc: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
});
