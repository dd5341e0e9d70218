import { type ReactNode, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Curtain, Portrait, WayBack } from '#/components/curtain';
import { Dadavav } from '#/model/dadavav';
import { type Removal, showNews, showRemoval } from './host_prompts';

/** Tells the host what there is to say at the end. Gives the way back. */
export function useHostEnd(removal: Removal): () => void {
  const route = useRoute();
  const latest = useRef(removal);
  useEffect(() => {
    showRemoval(latest.current);
    void showNews(route);
  }, [route]);
  return () => {
    route.close(true);
    emiter.emit('live_dating.refresh_data');
  };
}

/** The host, and how it was. */
export function HostEnd({ onBack, children }: { onBack: () => void; children: ReactNode }) {
  const portrait = Dadavav.instance.currentLogonUser?.portrait;
  return (
    <Curtain portrait={portrait}>
      <View style={s.middle}>
        <Portrait src={portrait} size={104} />
        <View style={s.card}>{children}</View>
        <View style={s.back}>
          <WayBack guard onPress={onBack} />
        </View>
      </View>
    </Curtain>
  );
}

const s = sheet({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 16, paddingBottom: 96 },
  card: {
    alignSelf: 'stretch',
    marginTop: 36,
    paddingVertical: 26,
    paddingHorizontal: 12,
    borderRadius: 20,
    backgroundColor: 'rgba(255, 255, 255, 0.14)',
  },
  back: { width: 200, marginTop: 44 },
});
