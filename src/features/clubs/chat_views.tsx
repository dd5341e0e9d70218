/*
 * Gives the chat of a club a button in its head and a share key in its composer. Each draws
 * nothing if the chat lacks what it needs: the `ClubChat` part for the first, a group for the
 * second. Number and manager role come from that part, whose changes redraw the button.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { ComposerKey } from '#/features/chat/composer_key';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { openSocialPage } from '#/features/conversations/social_pages';
import { showShareSheet } from '#/features/share/share_sheet';
import { ClubChat } from './club_chat';

/**
 * Can stand above the two components because function declarations are hoisted.
 */
export const clubViews = { head: MembersButton, action: ShareButton, order: 30 } satisfies ChatFeatureViews;

const ABOUT = '/corner/index';

/** Opens the page about the club. Those who run the club see how many have applied. */
function MembersButton({ chat }: ChatViewProps) {
  const about = chat.part(ClubChat);
  const route = useRoute();
  // Before the early return, since hooks must run at every render.
  useRedraw(about);
  if (!about) return null;
  const open = () => {
    // Looked up at the tap, as the stack may have changed since the render. If the club's page
    // lies directly below, closing the chat leads back to it instead of opening it twice. For the
    // lowest route the index is -1, which gives undefined, and the page is opened.
    const below = nav.stack[nav.stack.indexOf(route) - 1];
    if (below?.name === ABOUT) route.close();
    else openSocialPage(ABOUT, { target_group: about.club, from_page: 'corner_screen' });
    maidianApi.upload('blindgroup_click_details', 'click');
  };
  return (
    <Tap guard role="button" aria-label="相亲吧资料" onPress={open} style={s.members}>
      <Icon name="users-three-fill" size={24} color={colors.ink} />
      {about.isManager && (
        <View style={s.badge}>
          <UnreadNumberWidget count={about.newMemberCount} />
        </View>
      )}
    </Tap>
  );
}

function ShareButton({ chat }: ChatViewProps) {
  const { group } = chat.about;
  if (!group) return null;
  return <ComposerKey name="share-fat-fill" label="分享" onPress={() => showShareSheet({ type: 'group', group })} />;
}

const s = sheet({
  members: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
  badge: { position: 'absolute', left: 24, top: 2 },
});
