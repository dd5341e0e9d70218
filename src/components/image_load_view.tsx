import { Img } from '#/base/views/img';

/** A picture of the app, of the phone or from an address. A stand-in waits with it, and stays where there is none. */
export const ImageLoadView = ({ url, width, height }: { url?: string; width: number; height?: number }) => (
  <Img src={url} width={width} height={height} placeholder="images/loading.png" />
);
