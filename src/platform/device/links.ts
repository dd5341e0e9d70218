import { Linking } from 'react-native';

/** Links of other apps that the phone has this one open. */
export interface Links {
  /** The one that started the app. */
  first(): Promise<string | null>;
  /** Those that come while it runs. The result ends it. */
  onLink(listener: (link: string) => void): () => void;
}

export const links: Links = {
  first: () => Linking.getInitialURL(),
  onLink(listener) {
    const listening = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => listening.remove();
  },
};
