import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { FirstTaps } from '#/base/views/first_taps';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SvgaPlayerWidget } from '#/components/animation/svga_player_widget';
import { JhButton } from '#/components/jh_button';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { dismissGroupKeyAllToast, showToastWidget } from '#/utils/toast/toast_util';

interface InviteWrapProps {
  /** Who invites. */
  sendUser: UserInfo;
  content: string;
  /** What a yes leads to, and what it costs. */
  terms?: string;
  acceptText: string;
  /** The inviter's role; a matchmaker by default. */
  tagText?: string;
  onAccept?: () => void;
  onRefuse?: () => void;
  /** In place of the inviter's portrait. */
  face?: ReactNode;
}

/** Instead of this text the accept button shows an animation, which has the words in it. */
export const FREE_MIC = '免费上麦';
const UNTIL_ANSWERED = 999_000;
let cards = 0;

interface Invitation extends InviteWrapProps {
  /** Called however it closes. */
  onDismiss: () => void;
  /** A tap beside the card doesn't close it. */
  mustAnswer?: boolean;
}

/** Invites the user to the mic, above every page. Returns a function that closes the card. */
export function showInviteWrap({ onDismiss, mustAnswer, ...card }: Invitation): () => void {
  const groupKey = `invite_wrap_${++cards}`; // other toasts leave it alone
  const close = () => dismissGroupKeyAllToast(groupKey);
  const closeFirst = (then?: () => void) => () => {
    close();
    then?.();
  };
  const { onAccept, onRefuse } = card;
  const view = (
    <View style={StyleSheet.absoluteFill}>
      <Pressable
        style={StyleSheet.absoluteFill}
        aria-label={mustAnswer ? undefined : '关闭'}
        onPress={mustAnswer ? undefined : close}
      />
      <View style={s.centre}>
        <InviteWrap {...card} onAccept={closeFirst(onAccept)} onRefuse={closeFirst(onRefuse)} />
      </View>
      <FirstTaps />
    </View>
  );
  showToastWidget(view, { groupKey, duration: UNTIL_ANSWERED, onDismiss });
  return close;
}

export function InviteWrap({
  sendUser,
  content,
  terms,
  acceptText,
  tagText,
  onAccept,
  onRefuse,
  face,
}: InviteWrapProps) {
  return (
    <View style={s.whole}>
      <View style={s.card}>
        <Txt size={18} weight={700} color={colors.ink}>
          上麦邀请
        </Txt>
        <Txt size={16} color={colors.muted} lines={2} style={s.content}>
          {content}
        </Txt>
        {!!terms && (
          <Txt size={14} color={colors.ink} lines={1} style={s.terms}>
            {terms}
          </Txt>
        )}
        <View style={s.buttons}>
          <JhButton text="等下看看" kind="quiet" width={130} onPressed={onRefuse} />
          {acceptText === FREE_MIC ? (
            <Tap sinks role="button" aria-label={acceptText} onPress={onAccept} style={s.moving}>
              <SvgaPlayerWidget assetPath="images/btn_sm.svga" fit="fill" />
            </Tap>
          ) : (
            <JhButton text={acceptText} width={145} onPressed={onAccept} />
          )}
        </View>
      </View>
      {face ? (
        <View style={s.face}>{face}</View>
      ) : (
        <View style={[s.face, s.portrait]}>
          <Img src={sendUser.portrait} width={72} height={72} radius={36} placeholder="images/avatar_default.png" />
          <Role text={tagText} isMan={sendUser.gender === Gender.male} />
        </View>
      )}
    </View>
  );
}

function Role({ text, isMan }: { text?: string; isMan: boolean }) {
  const name = (
    <Txt size={10} weight={600} color={colors.white}>
      {text || (isMan ? '月老' : '红娘')}
    </Txt>
  );
  if (text) return <View style={[s.role, s.plain]}>{name}</View>;
  return (
    <Gradient colors={isMan ? gradients.violet : gradients.accent} style={s.role}>
      {name}
    </Gradient>
  );
}

const s = sheet({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  whole: { width: 333, paddingTop: 36, alignItems: 'center' },
  card: {
    width: 333,
    minHeight: 242,
    paddingTop: 52,
    paddingBottom: 28,
    alignItems: 'center',
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  content: { flexGrow: 1, marginTop: 20, marginHorizontal: 30, textAlign: 'center' },
  terms: { marginTop: 8, marginBottom: 20 },
  buttons: { flexDirection: 'row', gap: 15 },
  moving: { width: 145, height: 48, borderRadius: 24, overflow: 'hidden' },
  face: { position: 'absolute', top: 0, alignItems: 'center' },
  portrait: { borderRadius: 37, borderWidth: 1, borderColor: colors.white },
  role: {
    position: 'absolute',
    bottom: -4,
    width: 40,
    height: 16,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  plain: { backgroundColor: colors.shade },
});
