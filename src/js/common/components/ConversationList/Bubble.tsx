/*
 * Draws one entry of a conversation as a list item: header and date on top, then the text, further
 * content and buttons. Whether it is open is up to the caller, which receives `onToggle` and
 * passes `open` back. Bubble itself holds only a ref to the text block, from which the copy button
 * reads what is on screen.
 */
import { type ReactElement, type ReactNode, useRef } from "react";
import { classNames } from "../../utils/screen/styled";
import { copyWithNotice } from "../../utils/texts/copyWithNotice";
import { MaterialIcon } from "../controls/MaterialIcon";
import { BarButton } from "../ReportPreview/BarButton";
import { lowerMeridiem } from "../ReportPreview/generateReportPages";
import classes from "./ConversationList.module.css";

type BubbleProps = {
  /** Who it is from. */
  header?: ReactNode;
  date?: number | string;
  /** Tells more when it is open; without `onToggle` it stays as it is. */
  open?: boolean;
  onToggle?: () => void;
  isReply?: boolean;
  isSelected?: boolean;
  /** The part that is copied. */
  text: ReactNode;
  canCopy?: boolean;
  onOpenReport?: () => void;
  /** Below the text. */
  children?: ReactNode;
};

/** One step of a conversation. */
export function Bubble(props: BubbleProps): ReactElement {
  const { header, date, open, onToggle, isReply, isSelected, text, canCopy, onOpenReport, children } = props;
  // Points at the text block alone, so the header, the date, the children and the buttons stay out
  // of the copied text.
  const copied = useRef<HTMLDivElement>(null);
  // `isSelected || undefined` leaves `aria-current` out of an entry that is not selected; React
  // would write a plain false into the page as "false".
  return (
    <li className={classNames(classes.item, isReply && classes.reply)} aria-current={isSelected || undefined}>
      <div className={classes.top}>
        <div>{header}</div>
        <ArrowStatus date={date} open={open} onToggle={onToggle} />
      </div>
      <div ref={copied} className={`${classes.text} selectable-text`}>
        {text}
      </div>
      {children}
      {(canCopy || onOpenReport) && (
        <div className={classes.buttons}>
          {canCopy && (
            <BarButton icon="content_copy" title="Copy to clipboard" onClick={() => copyTextOf(copied.current)} />
          )}
          {onOpenReport && <BarButton icon="picture_as_pdf" title="Open report" onClick={onOpenReport} />}
        </div>
      )}
    </li>
  );
}

type ArrowStatusProps = Pick<BubbleProps, "date" | "open" | "onToggle">;

/**
 * Without `onToggle` only the date is shown, whatever `open` says.
 */
function ArrowStatus({ date, open, onToggle }: ArrowStatusProps): ReactElement {
  return (
    <div className={classes.status}>
      {lowerMeridiem(date)}
      {onToggle && (
        <button type="button" className={classes.toggle} aria-expanded={open} onClick={onToggle}>
          {open ? "Close" : "Open"}
          <MaterialIcon name={open ? "keyboard_arrow_up" : "keyboard_arrow_down"} />
        </button>
      )}
    </div>
  );
}

/**
 * Reads the rendered text at the moment of the click, so details of a closed entry that are not
 * rendered are not copied. `void` marks that the click does not wait for the copying to finish.
 */
function copyTextOf(element: HTMLElement | null): void {
  // biome-ignore lint/performance/useDomNodeTextContent: only this one keeps the lines apart
  void copyWithNotice(element?.innerText ?? "", "Copied to the clipboard");
}
