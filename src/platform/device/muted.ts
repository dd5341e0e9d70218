/** Whether the user has muted his phone: nothing may be heard that he hasn't begun. An iPhone sees to that by itself. */
export const isMuted = () => false;
/** Nor does he want to feel it. */
export const isSilent = () => false;
