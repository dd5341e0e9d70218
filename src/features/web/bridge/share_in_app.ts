import type { Json } from '#/base/record';
import { showShareSheet } from '#/features/share/share_sheet';
import { H5Share } from '#/features/share/shared';
import type { WebHost } from './web_host';

/** Opens the app's share panel for a page. The page is told who received it. */
export const shareInApp = (data: Json, host: WebHost) =>
  showShareSheet({
    type: 'h5',
    page: H5Share.fromJson(data),
    data,
    onSent: (to) => host.answer('refresh_h5_data', to),
  });
