import { type ReactNode, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Curtain, Portrait, WayBack } from '#/components/curtain';
import { Dadavav } from '#/model/dadavav';
import { type Removal, showNews, showRemoval } from './host_prompts';

/** Shows the host why the room was closed, and the server's news, which private rooms don't have. Gives what the back button does. */
export function useHostEnd(removal: Removal, { isPrivate = false } = {}): () => void {
  const route = useRoute();
  const latest = useRef(removal);
  useEffect(() => {
    showRemoval(latest.current);
    if (!isPrivate) void showNews();
  }, [isPrivate]);
  return () => {
    route.close(true);
    emiter.emit('live_dating.refresh_data');
  };
}

interface HostEndProps {
  /** Above the portrait; the name then stands below it. */
  title?: string;
  onBack: () => void;
  children: ReactNode;
}

/** The host's portrait over a card with statistics. */
export function HostEnd({ title, onBack, children }: HostEndProps) {
  const { portrait, nick } = Dadavav.instance.currentLogonUser ?? {};
  return (
    <Curtain portrait={portrait}>
      <View style={s.middle}>
        {title && (
          <Txt size={24} weight={600} color={colors.white} style={s.title}>
            {title}
          </Txt>
        )}
        <Portrait src={portrait} size={104} />
        {title && (
          <Txt size={18} weight={600} color={colors.white} lines={1} style={s.nick}>
            {nick}
          </Txt>
        )}
        <View style={s.card}>{children}</View>
        <View style={s.back}>
          <WayBack guard onPress={onBack} />
        </View>
      </View>
    </Curtain>
  );
}

const s = sheet({
  title: { marginBottom: 32 },
  nick: { marginTop: 14 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 16, paddingBottom: 96 },
  card: {
    alignSelf: 'stretch',
    marginTop: 36,
    paddingVertical: 26,
    paddingHorizontal: 12,
    borderRadius: 20,
    backgroundColor: colors.glass,
  },
  back: { width: 200, marginTop: 44 },
});
