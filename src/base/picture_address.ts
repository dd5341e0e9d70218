import { settings } from '#/config/settings';
import { escaped } from './query';

interface Scaling {
  /** In pixels. */
  width?: number;
  height?: number;
  /** The height follows from the picture's own shape. */
  keepRatioByWidth?: boolean;
  qualityLevel?: number;
}

/** Whether the server wants pictures to be reduced. Its configuration puts its own function here. */
export const pictureScaling = { isOn: () => false };

const SIZES = [32, 64, 128, 256, 512];
const bucket = (pixels: number) => SIZES.find((size) => pixels <= size) ?? 512;

/** The address that gives a picture of ours reduced to one of a few sizes; others stay as they are. */
export function dealWithImage(url: string | null | undefined, scaling: Scaling = {}): string {
  const { scaler, hosts } = settings.pictures;
  if (!url) return '';
  if (!pictureScaling.isOn() || url.startsWith(scaler) || !hosts.some((host) => url.includes(host))) return url;
  return `${scaler}?url=${escaped(url)}&auto-orient=1${sizePart(scaling)}`;
}

function sizePart({ width, height = width, keepRatioByWidth, qualityLevel = 100 }: Scaling) {
  if (width === undefined || height === undefined) return `&s=${qualityLevel}`;
  return keepRatioByWidth ? `&w=${bucket(width)}&m=1` : `&w=${bucket(width)}&h=${bucket(height)}&m=1`;
}
