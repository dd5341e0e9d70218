import { StyleSheet, View } from 'react-native';
import { addLayer } from '#/base/navigation';
import { provideEvents, provideMethods } from '#/platform/channel';
import { Video } from '#/platform/media/video';
import { files } from '#/platform/storage/files';

const END = {
  missing: { code: 1, message: '文件不存在' },
  unreadable: { code: 2, message: '无法播放' },
  complete: { code: 3, message: '' },
  stopped: { code: 6, message: '' },
};

const listeners = new Set<(event: unknown) => void>();
let close: (() => void) | undefined;

function end(how: keyof typeof END) {
  close?.();
  close = undefined;
  for (const listener of [...listeners]) listener(END[how]);
}

provideEvents('com.tesmar.morva/videogift_event', (send) => {
  listeners.add(send);
  return () => void listeners.delete(send);
});

provideMethods('com.tesmar.morva/videogift', () => ({
  async start({ filePath }: { filePath: string }) {
    const address = await files.address(filePath).catch(() => undefined);
    if (close) end('stopped');
    if (!address) end('missing');
    else close = addLayer(<GiftVideo address={address} />);
    return {};
  },
  stop() {
    if (close) end('stopped');
  },
}));

function GiftVideo({ address }: { address: string }) {
  return (
    <View style={styles.gift}>
      <Video
        src={address}
        playing
        loop={false}
        muted={false}
        fit="cover"
        onEnd={() => end('complete')}
        onFail={() => end('unreadable')}
      />
    </View>
  );
}

const styles = StyleSheet.create({ gift: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
