import { useLayoutEffect, useRef } from "react";

interface FittedTextProps {
  text: string;
  fontSize: number;
  minFontSize?: number;
}

/** A text on one line that gets smaller, a pixel at a time, until it fits its box. One that never does wraps. */
export function FittedText({ text, fontSize, minFontSize = 12 }: FittedTextProps) {
  const box = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const { current: element } = box;
    if (!element) return;
    const fits = () => element.scrollHeight <= element.clientHeight && element.scrollWidth <= element.clientWidth;
    element.style.whiteSpace = "nowrap";
    for (let size = fontSize; size >= minFontSize; size--) {
      element.style.fontSize = `${size}px`;
      if (fits()) return;
    }
    element.style.whiteSpace = "";
    element.style.fontSize = `${fontSize}px`;
  }, [text, fontSize, minFontSize]);
  return (
    <span ref={box} className="flex size-full items-center justify-center overflow-hidden text-center leading-tight">
      {text}
    </span>
  );
}
