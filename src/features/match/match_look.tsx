/*
 * Draws a match in the conversation list and handles taps on it. The row's item supplies the other
 * user, whose id looks up the unlocking progress in MatchController and whose avatar is shown
 * veiled. Preview text and long press build on what private conversations use, while opening leads
 * to the chat in its match form.
 */
import { View } from 'react-native';
import { registry, useController } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { digestLook } from '#/features/conversations/digest';
import type { ConversationLook } from '#/features/conversations/looks';
import { MessageController } from '#/features/conversations/message_controller';
import type { ImConversationPrivate } from '#/features/conversations/models';
import { digestOf, privateLook } from '#/features/conversations/private_look';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { MatchController } from './match_controller';
import { Portrait } from './portraits';

interface Of {
  item: ImConversationPrivate;
}

/** The veiled portrait with the progress towards unlocking. */
function Avatar({ item: { targetUser } }: Of) {
  // Falls back to 0 both without a controller and without a known progress, so the badge then
  // reads 0%.
  const procNum = useController(MatchController)?.getProcNumById(targetUser.id) ?? 0;
  return (
    <View style={s.avatar}>
      <Portrait src={matchAvatarUtil.getUserAvatar(targetUser)} size={46} isVeiled />
      <Gradient colors={gradients.accent} direction="down" style={s.progress}>
        <Txt size={10} weight={600} color={colors.white}>
          {procNum}%
        </Txt>
      </Gradient>
    </View>
  );
}

/**
 * An empty digest also gives way to the invitation to say hello, because || tests for emptiness
 * and not just for undefined.
 */
const Digest = ({ item }: Of) => <Txt {...digestLook}>{digestOf(item) || '你们已配对成功，快去打个招呼吧'}</Txt>;

/** How a match looks in the list of conversations. */
export const matchLook: ConversationLook<ImConversationPrivate> = {
  Avatar,
  Digest,
  // The row is handed to MessageController before the jump; without a registered controller the
  // chat still opens.
  open(row) {
    registry.find(MessageController)?.see(row);
    return jumpUtil.jumpToImScreenPage(row.item.targetUser, { fromPage: 'news', isMatch: true });
  },
  hold: privateLook.hold,
};

/**
 * The box is 52 wide because a portrait of 46 has a ring of 3 on both sides: 46 + 2 * 3.
 */
const s = sheet({
  avatar: { width: 52, height: 52, alignItems: 'center' },
  progress: {
    position: 'absolute',
    bottom: -4,
    minWidth: 32,
    height: 15,
    paddingHorizontal: 4,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
