import { Dadavav } from '#/utils/dadavav';

/** Links ("quelvar://…") that notices, advertisements and other apps have this one open. Each is opened once. */
export const outerLink = {
  /** Came before the home page stood, which takes it from here. */
  uri: undefined as string | undefined,

  /** The router puts itself here. */
  open: (_uri: string): unknown => undefined,

  arrive(uri: string) {
    if (Dadavav.instance.indexPageContext) outerLink.open(uri);
    else outerLink.uri = uri;
  },

  /** The home page stands. */
  release() {
    const { uri } = outerLink;
    outerLink.forget();
    if (uri) outerLink.open(uri);
  },

  /** It was for a user who has left. */
  forget() {
    outerLink.uri = undefined;
  },
};
