export const SALE_GRAPH_FIELDS = ['invoices', 'sales', 'returns', 'amount'] as const;
export const EXPENSE_GRAPH_FIELDS = ['expense', 'loan', 'amount'] as const;

export type SaleGraphFigures = Record<(typeof SALE_GRAPH_FIELDS)[number], number>;
export type ExpenseGraphFigures = Record<(typeof EXPENSE_GRAPH_FIELDS)[number], number>;

/** One calendar day, which is its id too. */
export type GraphRow<Figures> = { id: string; date: string } & Figures;
export type SaleGraphRow = GraphRow<SaleGraphFigures>;
export type ExpenseGraphRow = GraphRow<ExpenseGraphFigures>;
