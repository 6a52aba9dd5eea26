import { DatePicker, type DatePickerProps } from "antd";
import british from "antd/es/date-picker/locale/en_GB";
import dayjs, { type Dayjs } from "dayjs";
import "dayjs/locale/en-gb";
import {
  type ChangeEvent,
  type ComponentProps,
  createContext,
  type KeyboardEvent,
  type ReactElement,
  useContext,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from "react";
import { pastedDay } from "../../utils/typing/pastedDay";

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
  /** Hears of a typed text that is no such date. Its writer may not have seen that it went when the field was left. */
  onUnfinished?: (text: string) => void;
  /** In place of sending the form. */
  onEnter?: () => void;
};

/** Typed slashes, dots and hyphens are as good as each other. */
const hyphened = (text: string): string => text.replace(/[/.]/g, "-");

/**
 * A date, typed or picked. What the field shows is what it has reported: an unfinished text is no date, keeps the form
 * from being sent, and goes when the field is left.
 */
export function DateField(props: DateFieldProps): ReactElement {
  const { value, format, disabledDate, onChange, onUnfinished, onEnter, ...picker } = props;
  const [unfinished, setUnfinished] = useState("");
  const [isOpen, setOpen] = useState(false);
  const textOf = (date: Dayjs | null): string => date?.format(format) ?? "";
  const dateIn = (text: string): Dayjs => dayjs(hyphened(text), hyphened(format), true);

  const report = (date: Dayjs | null, rest = ""): void => {
    setUnfinished(rest);
    onUnfinished?.(rest);
    if (textOf(date) !== textOf(value)) onChange(date);
  };
  const type = ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>): void => {
    const day = pastedDay(nativeEvent);
    // A time behind the day that was pasted over another one stays; else it has still to be typed.
    const isWhole = !day || dateIn(target.value).isSame(day, "day");
    const [dayFormat] = format.split(" ");
    const text = isWhole ? target.value : day.format(dayFormat);
    const date = dateIn(text);
    if (date.isValid() && !disabledDate?.(date)) report(date);
    else report(null, text);
  };

  const text = unfinished || textOf(value);
  const error = unfinished && `Please enter a date such as ${textOf(dayjs())}`;
  return (
    <Typing value={{ text, error, isOpen, type, onEnter }}>
      <DatePicker
        // Whoever goes on from the text by Tab, and presses Enter, would empty the field.
        allowClear={{ tabIndex: -1 }}
        {...picker}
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
        onBlur={() => setUnfinished("")}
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
};

const Typing = createContext<TypedText>({ text: "", error: "", isOpen: false, type: () => {} });

/** In place of the picker's own, which writes the former date over an unfinished one. */
function DateText({ ref, onKeyDown, ...input }: ComponentProps<"input">): ReactElement {
  const { text, error, isOpen, type, onEnter } = useContext(Typing);
  const element = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => element.current as HTMLInputElement);
  useEffect(() => element.current?.setCustomValidity(error), [error]);
  function pressKey(event: KeyboardEvent<HTMLInputElement>): void {
    const isEnter = event.key === "Enter";
    const isDone = text !== "" && !error;
    // The picker would open its calendar over whatever comes next.
    if (!isEnter || isOpen || !isDone) onKeyDown?.(event);
    // It closes the calendar, and must not send the form as well.
    if (isEnter && (isOpen || onEnter)) event.preventDefault();
    if (isEnter && isDone) onEnter?.();
  }
  return <input {...input} ref={element} value={text} onChange={type} onKeyDown={pressKey} />;
}

const PARTS = { input: DateText };
