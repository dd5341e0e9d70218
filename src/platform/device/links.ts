import { Linking } from 'react-native';

/** Links to this app that the user has opened in other apps. */
export interface Links {
  /** The one that started the app. */
  first(): Promise<string | null>;
  /** Called for links that are opened while the app runs. The result ends it. */
  onLink(listener: (link: string) => void): () => void;
}

export const links: Links = {
  first: () => Linking.getInitialURL(),
  onLink(listener) {
    const listening = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => listening.remove();
  },
};
