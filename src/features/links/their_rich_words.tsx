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

/** `RichWords` of a message, within a line of text. Only the server's have pictures. */
export function TheirRichWords({ content, from }: TheirRichWordsProps) {
  const spans = useMemo(() => {
    const said = richOf(content);
    return settings.serverAccounts.includes(from ?? 0) ? said : spansOfOthers(said);
  }, [content, from]);
  return <RichWords spans={spans} follow={followLink} />;
}
