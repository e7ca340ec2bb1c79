interface TicketOutlineProps {
  /** The frame that the ticket is designed in; it stretches over the ticket's place. */
  width: number;
  height: number;
  notchAt: number;
  notchRadius: number;
  fill: string;
  strokeWidth: number;
  /** A dashed line between the notches. */
  isPerforated?: boolean;
}

const corner = 8;

/** The background of a ticket: round corners and two notches near its left end. */
export function TicketOutline(props: TicketOutlineProps) {
  const { width, height, notchAt, notchRadius, fill, strokeWidth, isPerforated } = props;
  const arc = (radius: number, sweep: 0 | 1, x: number, y: number) => `A${radius},${radius} 0 0 ${sweep} ${x},${y}`;
  const [left, right] = [notchAt - notchRadius, notchAt + notchRadius];
  const outline = [
    `M${corner},0 H${left}`,
    arc(notchRadius, 0, right, 0),
    `H${width - corner}`,
    arc(corner, 1, width, corner),
    `V${height - corner}`,
    arc(corner, 1, width - corner, height),
    `H${right}`,
    arc(notchRadius, 0, left, height),
    `H${corner}`,
    arc(corner, 1, 0, height - corner),
    `V${corner}`,
    arc(corner, 1, corner, 0),
    "Z",
  ];
  return (
    <svg
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      className="absolute inset-0 size-full overflow-visible text-primary"
      stroke="currentColor"
      aria-hidden="true"
    >
      <path d={outline.join(" ")} fill={fill} strokeWidth={strokeWidth} vectorEffect="non-scaling-stroke" />
      {isPerforated && (
        <path
          d={`M${notchAt},7 V${height - 7}`}
          strokeDasharray="4 4"
          strokeLinecap="round"
          vectorEffect="non-scaling-stroke"
        />
      )}
    </svg>
  );
}
