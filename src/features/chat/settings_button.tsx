import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import type { ChatFeatureViews, ChatViewProps } from './feature_views';

/** Opens the settings of a chat that has a full page. */
function SettingsButton({ chat }: ChatViewProps) {
  const route = useRoute();
  const { kind, user } = chat.about;
  if (kind !== 'full' || !user || chat.isOfficial || !route.isPage) return null;
  return (
    <Tap
      guard
      role="button"
      aria-label="聊天设置"
      onPress={() => nav.push('/report/chat_setting', { user_info: user })}
      style={s.button}
    >
      <Icon name="dots-three-bold" size={24} color={colors.ink} />
    </Tap>
  );
}

export const settingsViews = { head: SettingsButton, order: 100 } satisfies ChatFeatureViews;

const s = sheet({
  button: { width: 44, height: 44, marginRight: -10, alignItems: 'center', justifyContent: 'center' },
});
