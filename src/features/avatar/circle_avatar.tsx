import { Img } from '#/base/views/img';

/** The round picture of a row that stands for no single person: a club, the visitors, the system's messages. */
export const CircleAvatarWidget = ({ src }: { src?: string }) => (
  <Img src={src} width={48} height={48} radius={24} fit="fill" />
);
