import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";

interface CommonNoDataFoundViewProps {
  title: string;
  subtitle: string;
  /** An imported picture. */
  image: string;
  imageWidth?: number;
  imageHeight?: number;
  /** The outlined button; shown when it has a text. */
  stokeBttnText?: string;
  onTapStrokeutton?: () => void;
  /** The filled button; shown when it has a text. */
  topBttnText?: string;
  onTapTopButton?: () => void;
}

/** The illustrated "nothing here yet" of lists. */
export function CommonNoDataFoundView(props: CommonNoDataFoundViewProps) {
  const { imageWidth = 200, imageHeight = 200, stokeBttnText, onTapStrokeutton, topBttnText, onTapTopButton } = props;
  return (
    <StatusPage picture={props.image} width={imageWidth} height={imageHeight} title={props.title} text={props.subtitle}>
      {stokeBttnText && onTapStrokeutton && (
        <Button kind="outlined" size="medium" onTap={onTapStrokeutton}>
          {stokeBttnText}
        </Button>
      )}
      {topBttnText && onTapTopButton && <Button onTap={onTapTopButton}>{topBttnText}</Button>}
    </StatusPage>
  );
}
