/** The codes of the back end's reply envelope that the app tells apart. */
export const ReplyCode = {
  OK: 1000,
  /** The login is over. */
  LOGIN_REFUSED: 400,
  /** The access token must be refreshed. */
  TOKEN_EXPIRED: 1101,
  /** A refusal for which no toast is shown. */
  SILENT_REFUSAL: 1412,
  /** The same `requestId` has already been carried out with other content. */
  OTHERWISE_DONE: 4090,
  /** The phone number has no account. */
  NO_ACCOUNT: 25031,
} as const
