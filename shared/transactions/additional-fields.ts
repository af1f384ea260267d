import { asSeen } from '../format/as-seen';

interface Field {
  /** Null until the field is first named. */
  fieldId: number | null;
  fieldNo: number;
  name: string;
  dataType: number;
  status: number;
}

/** A date never goes into a text, nor a text into a date. */
const keyOf = ({ dataType, name, fieldNo }: Field) => `${dataType}:${asSeen(name) || fieldNo}`;

/**
 * The additional fields that a document shows, each with its value. After a conversion, or once another firm is chosen,
 * that is the value of the field of the same name; what has none stays behind.
 */
export function shownUdfFields<Slot extends Field>(
  slots: readonly Slot[],
  values: readonly (Field & { value: string })[],
): (Slot & { fieldId: number; value: string })[] {
  const others = values.filter((value) => !slots.some(({ fieldId }) => fieldId === value.fieldId));
  return slots.flatMap((slot) => {
    const { fieldId } = slot;
    const isOn = slot.status === 1;
    const held = values.find(
      (value) => value.fieldId === fieldId || (isOn && others.includes(value) && keyOf(value) === keyOf(slot)),
    );
    return fieldId && (isOn || held?.value) ? [{ ...slot, fieldId, value: held?.value ?? '' }] : [];
  });
}
