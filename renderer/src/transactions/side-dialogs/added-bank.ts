export interface AddedBank {
  id: number | null;
  name: string;
}

export const addedBankId = ({ id }: { id?: unknown }): number | null =>
  Number.isInteger(id) && Number(id) > 0 ? Number(id) : null;

/** The option of the account just added: by its id, else the last one that bears its name. */
export function findAddedBank<Option>(
  options: readonly Option[],
  added: AddedBank,
  idOf: (option: Option) => number,
  labelOf: (option: Option) => string,
): Option | undefined {
  const isNamed = (option: Option) => labelOf(option) === added.name || labelOf(option).startsWith(`${added.name} - `);
  return options.find((option) => idOf(option) === added.id) ?? options.findLast(isNamed);
}
