import { DatePicker, type DatePickerProps } from "antd";
import british from "antd/es/date-picker/locale/en_GB";
import dayjs, { type Dayjs } from "dayjs";
import "dayjs/locale/en-gb";
import {
  type ChangeEvent,
  type ComponentProps,
  createContext,
  type FocusEvent,
  type KeyboardEvent,
  type ReactElement,
  useContext,
  useId,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { pastedDay } from "../../utils/typing/pastedDay";
import { typedDate } from "../../utils/typing/typedDate";
import { useUnsavedWork } from "../../utils/typing/useUnsavedWork";

const CALENDAR_TEXTS = { ...british, lang: { ...british.lang, today: "Go to Today" } };

type DateFieldProps = Pick<
  DatePickerProps,
  | "allowClear"
  | "aria-label"
  | "aria-labelledby"
  | "className"
  | "classNames"
  | "id"
  | "placeholder"
  | "required"
  | "showNow"
  | "showTime"
  | "status"
> & {
  value: Dayjs | null;
  /** Days that can be neither picked nor typed. */
  disabledDate?: (day: Dayjs) => boolean;
  /** How the date is shown and typed. */
  format: string;
  onChange: (date: Dayjs | null) => void;
  /**
   * It belongs to a form that somebody sends: 5/1/2027 counts, too, once the field is left, and an unfinished text stays
   * until it is a date. Elsewhere a date acts at once: only a whole one counts, and the rest goes when the field is left.
   */
  toBeSent?: boolean;
  /** Hears of a typed text that is no such date. Its writer may not have seen that it went when the field was left. */
  onUnfinished?: (text: string) => void;
  /** In place of sending the form. */
  onEnter?: () => void;
};

/**
 * A date, typed or picked. What the field shows is what it has reported: an unfinished text is no date, and keeps the
 * form from being sent.
 */
export function DateField(props: DateFieldProps): ReactElement {
  const { value, format, disabledDate, onChange, toBeSent = false, onUnfinished, onEnter, ...picker } = props;
  const [unfinished, setUnfinished] = useState("");
  const [isMarked, setMarked] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const textOf = (date: Dayjs | null): string => date?.format(format) ?? "";
  const name = `date ${useId()}` as const;
  const loss = `"${unfinished}" has not been saved as a date.`;
  useUnsavedWork(() => setUnfinished(""), toBeSent && unfinished !== "" && { name, loss });

  const report = (date: Dayjs | null, rest = ""): void => {
    setUnfinished(rest);
    setMarked(false);
    onUnfinished?.(rest);
    if (textOf(date) !== textOf(value)) onChange(date);
  };
  const take = (text: string, isFinished = false): boolean => {
    const date = typedDate(text, format, isFinished);
    if (!date || disabledDate?.(date)) return false;
    report(date);
    return true;
  };
  const finish = (): boolean => toBeSent && take(unfinished, true);
  const type = ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>): void => {
    const day = pastedDay(nativeEvent);
    // A time behind the day that was pasted over another one stays; else it has still to be typed.
    const isWhole = !day || typedDate(target.value, format)?.isSame(day, "day");
    const [dayFormat] = format.split(" ");
    const text = isWhole ? target.value : day.format(dayFormat);
    if (!take(text)) report(null, text);
  };
  const leave = ({ target }: FocusEvent): void => {
    // Only the window was left: whoever has looked something up elsewhere types on.
    if (target === document.activeElement) return;
    if (!toBeSent) setUnfinished("");
    else if (!finish()) setMarked(unfinished !== "");
  };

  const text = unfinished || textOf(value);
  const typed = typedDate(unfinished, format, toBeSent);
  const isRefused = typed !== null && disabledDate?.(typed);
  const request = isRefused ? "This day can't be chosen here" : `Please enter a date such as ${textOf(dayjs())}`;
  return (
    <Typing value={{ text, error: unfinished && request, isOpen, type, finish, close: () => setOpen(false), onEnter }}>
      <DatePicker
        // Whoever goes on from the text by Tab, and presses Enter, would empty the field.
        allowClear={{ tabIndex: -1 }}
        {...picker}
        status={isMarked && unfinished ? "error" : picker.status}
        components={PARTS}
        format={format}
        locale={CALENDAR_TEXTS}
        // While the calendar unfolds, a click lands on another day.
        transitionName=""
        previewValue={false}
        needConfirm={false}
        value={value}
        disabledDate={disabledDate}
        // Heard at once; `onChange` tells of a day picked by touch only when the field is left.
        onCalendarChange={(date) => report((date as Dayjs | undefined) ?? null)}
        onBlur={leave}
        open={isOpen}
        onOpenChange={setOpen}
      />
    </Typing>
  );
}

type TypedText = Pick<DateFieldProps, "onEnter"> & {
  text: string;
  error: string;
  isOpen: boolean;
  type: (event: ChangeEvent<HTMLInputElement>) => void;
  /** Nothing more is typed. Tells whether that has made a date of the text. */
  finish: () => boolean;
  close: () => void;
};

const Typing = createContext<TypedText>({
  text: "",
  error: "",
  isOpen: false,
  type: () => {},
  finish: () => false,
  close: () => {},
});

/** In place of the picker's own, which writes the former date over an unfinished one. */
function DateText({ ref, onKeyDown, ...input }: ComponentProps<"input">): ReactElement {
  const { text, error, isOpen, type, finish, close, onEnter } = useContext(Typing);
  const element = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => element.current as HTMLInputElement);
  // Enter sends the form as soon as it has made a date of the text.
  useLayoutEffect(() => element.current?.setCustomValidity(error), [error]);
  function pressKey(event: KeyboardEvent<HTMLInputElement>): void {
    const isEnter = event.key === "Enter";
    const isFinished = isEnter && finish();
    const isDone = isFinished || (text !== "" && !error);
    // The picker would open its calendar over whatever comes next, and has not heard of a date that is finished just now.
    if (isFinished) close();
    else if (!isEnter || isOpen || !isDone) onKeyDown?.(event);
    // It closes the calendar, and must not send the form as well. What is no date isn't sent: the form says why.
    const isCalendars = isOpen && (isFinished || !error);
    if (isEnter && (isCalendars || onEnter)) event.preventDefault();
    if (isEnter && isDone) onEnter?.();
  }
  return <input {...input} ref={element} value={text} onChange={type} onKeyDown={pressKey} />;
}

const PARTS = { input: DateText };
