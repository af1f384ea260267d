/**
 * One fixed English sentence, kept as a constant and not looked up in the translations.
 */
export const NOT_CONNECTED_REASON =
  'This copy of Borvik does not connect to the Borvik server, so nothing is sent from this page.';
