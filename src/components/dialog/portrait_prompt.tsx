import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { portraitPicture } from '#/components/portrait_picture';
import { showQuestion } from '#/utils/dialog_util';
import { Card, Words } from './card';

/** Asks for a real portrait; `text` says what it is good for. True if the user wants to upload one. */
export const showPortraitPrompt = (text: string) => showQuestion<boolean>(<PortraitPrompt text={text} />);

function PortraitPrompt({ text }: { text: string }) {
  const route = useRoute();
  return <PortraitCard text={text} onUpload={() => route.close(true)} />;
}

interface PortraitCardProps {
  text: string;
  /** For uploading one. */
  reward?: string;
  onUpload: () => void;
}

export function PortraitCard({ text, reward, onUpload }: PortraitCardProps) {
  const route = useRoute();
  return (
    <Card>
      <View style={s.content}>
        <Txt size={20} weight={600} color={colors.ink}>
          请上传真实头像
        </Txt>
        <Words size={14} color={colors.faint} style={s.text}>
          {text}
        </Words>
        <Img src={portraitPicture('invite_upload_icon')} width={140} height={118} />
        {!!reward && (
          <View style={s.reward}>
            <Txt size={12} weight={500} color={colors.accent}>
              {reward}
            </Txt>
            <View style={s.pointer} />
          </View>
        )}
        <JhButton text="上传头像" onPressed={onUpload} width={260} style={reward ? undefined : s.button} />
      </View>
      <Tap guard accessibilityLabel="关闭" onPress={() => route.close()} style={s.close}>
        <Icon name="x-bold" size={20} color={colors.faint} />
      </Tap>
    </Card>
  );
}

const s = sheet({
  content: { paddingTop: 28, paddingBottom: 24, paddingHorizontal: 24, alignItems: 'center' },
  text: { marginTop: 8, marginBottom: 18 },
  button: { marginTop: 22 },
  reward: {
    marginTop: 14,
    marginBottom: 9,
    paddingHorizontal: 12,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  pointer: {
    position: 'absolute',
    bottom: -4,
    width: 9,
    height: 9,
    borderRadius: 2,
    backgroundColor: colors.blush,
    transform: [{ rotate: '45deg' }],
  },
  close: {
    position: 'absolute',
    right: 0,
    top: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
