export function median(values: readonly number[]): number {
  return share(values, 0.5);
}

/** The value that this share of all stays below. */
function share(values: readonly number[], part: number): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length * part)] ?? Number.NaN;
}

/** A line for a measure: the usual time, one in twenty, and the goal. */
export function tell(name: string, values: readonly number[], goal?: string): void {
  const usual = median(values).toFixed(0).padStart(6);
  const rare = share(values, 0.95).toFixed(0).padStart(6);
  const aim = goal ? `   goal: ${goal}` : '';
  console.log(`  ${name.padEnd(44)} ${usual} ms, one in twenty ${rare} ms${aim}`);
}
