/** By the server's status word: the unit has taken the command. */
export const isTaken = (status: string) => status === 'ONLINE' || status === 'REMOTE';
