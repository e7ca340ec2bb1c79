import type { ReactNode } from "react";

/** Cuts its children into rows. */
export function CustomGridView({ children, perRow = 4 }: { children: readonly ReactNode[]; perRow?: number }) {
  const rows = Array.from({ length: Math.ceil(children.length / perRow) }, (_, row) => children.slice(row * perRow, (row + 1) * perRow));
  return rows.map((cells, row) => (
    <div key={row} className="flex items-start">
      {cells}
    </div>
  ));
}
