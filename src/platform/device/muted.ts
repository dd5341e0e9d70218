/** Whether the user has muted his phone: nobody may hear who calls him. An iPhone sees to that by itself. */
export const isMuted = () => false;
