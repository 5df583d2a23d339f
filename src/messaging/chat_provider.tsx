/** Binds the chat to the session. There is no chat yet, so that nothing is bound. */
export const ChatProvider = () => null;
