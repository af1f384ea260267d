interface SearchHit<Type extends string> {
  type: Type;
  /** The number of the party, item or transaction. */
  id: number;
  title: string;
  subtitle: string;
}

export interface GlobalSearchResult {
  parties: SearchHit<'party'>[];
  items: SearchHit<'item'>[];
  transactions: (SearchHit<'transaction'> & { txnType: number })[];
}

export interface SearchOperations {
  SEARCH_GLOBAL(text: string, limit?: number): GlobalSearchResult;
}
