declare module "*.svg?react" {
  const drawing: import("react").FunctionComponent<import("toolkit/ui/drawing.tsx").DrawingProps>;
  export default drawing;
}
