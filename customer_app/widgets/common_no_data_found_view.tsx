import { OutlinedButton } from "./outlined_button.tsx";

interface CommonNoDataFoundViewProps {
  title: string;
  subtitle: string;
  /** An imported picture. */
  image: string;
  imageWidth: number;
  imageHeight: number;
  /** The outlined button; shown when it has a text. */
  stokeBttnText?: string;
  onTapStrokeutton?: () => void;
  /** The filled button; shown when it has a text. */
  topBttnText?: string;
  onTapTopButton?: () => void;
}

/** The illustrated "nothing here yet" of lists. */
export function CommonNoDataFoundView(props: CommonNoDataFoundViewProps) {
  const { title, subtitle, image, imageWidth, imageHeight } = props;
  return (
    <div className="h-full overflow-y-auto">
      <div className="flex min-h-full flex-col items-center justify-center px-8 pt-6 pb-[50px] text-center">
        <img src={image} alt="" style={{ width: imageWidth, height: imageHeight }} className="object-contain" />
        <h2 className="mt-4 font-semibold text-[#1D1D1E]">{title}</h2>
        <p className="mt-2 max-w-80 text-sm/[1.5] text-[#606268]">{subtitle}</p>
        {props.stokeBttnText && props.onTapStrokeutton && (
          <OutlinedButton className="mt-6" text={props.stokeBttnText} onTap={props.onTapStrokeutton} />
        )}
        {props.topBttnText && props.onTapTopButton && (
          <button
            type="button"
            className="mt-6 h-12 rounded-lg bg-primary px-8 font-medium text-white active:brightness-90"
            onClick={props.onTapTopButton}
          >
            {props.topBttnText}
          </button>
        )}
      </div>
    </div>
  );
}
