/**
 * What the page has found out in place of a result. Its message is for whoever waits, and takes the place of any other.
 * It imports nothing: what extends it may be loaded before `attempt` is.
 */
export class Finding extends Error {}
