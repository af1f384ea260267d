export const NOT_CONNECTED_REASON =
  'This copy of Borvik does not connect to the Borvik server, so nothing is sent from this page.';

/** The item library and the online store live on that server, so the item screens offer neither. */
export const ONLINE_CATALOGUE_VISIBLE = false;
