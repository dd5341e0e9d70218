import { ChatPictures } from '../chat_pictures';
import { ComposerKey } from '../composer_key';
import type { ChatFeatureViews, ChatViewProps } from '../feature_views';

function PictureButton({ chat }: ChatViewProps) {
  const pictures = chat.part(ChatPictures);
  return pictures && <ComposerKey name="image-fill" label="图片" onPress={pictures.choose} />;
}

export const pictureViews = { action: PictureButton, order: 1 } satisfies ChatFeatureViews;
