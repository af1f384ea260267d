const STEPS = [
  { size: 10_000_000, mark: 'Cr', decimals: 1 },
  { size: 100_000, mark: 'L', decimals: 1 },
  { size: 1_000, mark: 'k', decimals: 0 },
];

export function compactAmount(value: number): string {
  const amount = Math.abs(value);
  const { size, mark, decimals } = STEPS.find((step) => amount >= step.size) ?? { size: 1, mark: '', decimals: 0 };
  const scale = 10 ** decimals;
  return `${value < 0 ? '-' : ''}${(Math.round((amount * scale) / size) / scale).toFixed(decimals)}${mark}`;
}

/** Which of so many evenly spread labels are shown when each needs this much room. The first and the last always are. */
export function thinnedLabels(count: number, axisWidth: number, room: number): (index: number) => boolean {
  const last = count - 1;
  const step = Math.max(1, Math.ceil((room * last) / axisWidth));
  return (index) => index === 0 || index === last || (index % step === 0 && last - index >= step);
}
