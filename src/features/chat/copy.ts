import { clipboard } from '#/platform/device/clipboard';
import { showToastWidget } from '#/utils/toast/toast_util';

export async function copy(words: string) {
  await clipboard.write(words);
  showToastWidget('消息复制成功', { duration: 1000 });
}
