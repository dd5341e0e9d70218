/** The server's text for a profession that wasn't filled in. */
export const NO_PROFESSION = 'Ta好像忘记写职业了';

/** Characters of the longest nickname. */
export const LONGEST_NICK = 8;
