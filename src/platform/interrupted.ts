/** Ends an action that must not go on and needs no word. A `catch` on the way lets it pass. */
export class Interrupted extends Error {}

/** The sign-in is missing or has expired; the gate has taken over. */
export class SignInRequired extends Interrupted {}

/** The answer came after another user had signed in, or this one out: it is nobody's any more. */
export class UserChanged extends Interrupted {}

/** The page that asked has closed. */
export class PageClosed extends Interrupted {}
