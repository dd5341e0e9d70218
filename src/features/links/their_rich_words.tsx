import { useMemo } from 'react';
import { RichWords } from '#/components/rich_words';
import { settings } from '#/config/settings';
import { richOf, spansOfOthers } from '#/model/rich_text';
import { followLink } from './follow';

interface TheirRichWordsProps {
  /** As the message carries it. */
  content: string;
  /** The id of the user who has sent it. */
  from: number | undefined;
}

/** Rich text of a message. Only the server's messages show pictures. */
export function TheirRichWords({ content, from }: TheirRichWordsProps) {
  const spans = useMemo(() => {
    const said = richOf(content);
    return settings.serverAccounts.includes(from ?? 0) ? said : spansOfOthers(said);
  }, [content, from]);
  return <RichWords spans={spans} follow={followLink} />;
}
