/*
 * Offers three controlled form parts: an outcome, the date belonging to it, and a list of attached
 * references. None of them keeps a choice of its own; the current value comes in as a prop and
 * each change goes out through `onChange`, so the parent must pass the new value back for it to
 * show. Records may be plain or persistent, and their fields are therefore read through
 * `fieldsOf`. The outcome and reference lists work with ids inside the control and translate them
 * back to the caller's own records before reporting.
 */
import dayjs, { type Dayjs } from "dayjs";
import { type ReactElement, useId } from "react";
import { DateField } from "../../common/components/controls/DateField";
import { FormFieldLabel } from "../../common/components/controls/FormField";
import { OptionSelect } from "../../common/components/controls/OptionSelect";
import type { OutcomeDefinition } from "../../common/records/cases/OutcomeDefinition";
import type { Id } from "../../common/records/people/UserRecord";
import { openList } from "../../common/utils/screen/openList";
import { styled } from "../../common/utils/screen/styled";
import { fieldsOf, type Held } from "../../common/utils/store/fieldsOf";
import { SEARCHED_BY_LABEL } from "../../common/utils/texts/searchText";
import { DATE_TIME_FORMAT } from "../../common/utils/times/dates";
import type { ReferenceOption } from "../reducers/livecall/LiveCallState";
import classes from "./Selections.module.css";

export const FormFieldContainer = styled("div", classes.container);

/**
 * Every field is optional here, so the code below has to cope with a missing id or date label.
 */
type OutcomeFields = Partial<Pick<OutcomeDefinition, "id" | "name" | "dateLabel">>;
type Outcome = Held<OutcomeFields>;

/**
 * `Chosen` ties the result to the options: the caller gets back the same kind of record that it
 * passed in, while `outcome` may be of another kind because just its id is compared.
 */
type OutcomeSelectionProps<Chosen extends Outcome> = {
  outcome?: Outcome | null;
  options: Iterable<Chosen>;
  required?: boolean;
  onChange: (outcome: Chosen | undefined) => void;
};

export function OutcomeSelection<Chosen extends Outcome>(props: OutcomeSelectionProps<Chosen>): ReactElement {
  const { outcome, options, required, onChange } = props;
  const labelId = useId();
  // An iterable may allow a single pass, and the options are needed both for the list and for each
  // lookup.
  const outcomes = [...options];
  // A select reports its value as text, so ids are compared as strings: 15 is found by "15". The
  // blank option's "" matches no id and reports undefined, which is how an outcome is taken away.
  const choose = (id: string): void =>
    onChange(outcomes.find((option) => String(fieldsOf<OutcomeFields>(option).id) === id));
  return (
    <FormFieldContainer>
      <FormFieldLabel id={labelId} text="<b>Outcome</b>" required={required} />
      <select
        className={classes.outcome}
        aria-labelledby={labelId}
        required={required}
        value={String((outcome && fieldsOf(outcome).id) ?? "")}
        onChange={(event) => choose(event.target.value)}
        onKeyDown={openList}
      >
        <option value="">- select an outcome -</option>
        {outcomes
          .map((option) => fieldsOf<OutcomeFields>(option))
          .map(({ id, name }) => (
            <option key={String(id)} value={String(id)}>
              {name}
            </option>
          ))}
      </select>
    </FormFieldContainer>
  );
}

type OutcomeDateSelectionProps = {
  outcome: Outcome;
  /** In `DATE_TIME_FORMAT`. */
  outcomeDate?: string | null;
  /**
   * For an emptied field the date is null and the text is "".
   */
  onChange: (date: Dayjs | null, text: string) => void;
};

export function OutcomeDateSelection({ outcome, outcomeDate, onChange }: OutcomeDateSelectionProps): ReactElement {
  const labelId = useId();
  // An empty or missing `dateLabel` falls back to "Date". The stored text is parsed strictly in
  // the format in which it is written back, so a value in another format does not become a valid
  // date; no text at all gives null, an empty field.
  return (
    <FormFieldContainer>
      <FormFieldLabel id={labelId} text={`<b>${fieldsOf(outcome).dateLabel || "Date"}</b>`} required />
      <DateField
        className={classes.wide}
        classNames={{ popup: { root: classes.calendar } }}
        aria-labelledby={labelId}
        required
        toBeSent
        showTime={{ format: "hh:mm a" }}
        format={DATE_TIME_FORMAT}
        value={outcomeDate ? dayjs(outcomeDate, DATE_TIME_FORMAT, true) : null}
        onChange={(date) => onChange(date, date?.format(DATE_TIME_FORMAT) ?? "")}
      />
    </FormFieldContainer>
  );
}

type ReferenceSelectionProps = {
  references: Iterable<Held<ReferenceOption>>;
  options: Iterable<Held<ReferenceOption>>;
  onChange: (references: Held<ReferenceOption>[]) => void;
};

export function ReferenceSelection({ references, options, onChange }: ReferenceSelectionProps): ReactElement {
  const headingId = useId();
  const idOf = (reference: Held<ReferenceOption>): Id => fieldsOf(reference).id;
  const chosen = [...references];
  // Chosen references are added after the options, so one that is no longer offered still has a
  // name to show and survives the next change. Where both hold the same id, the chosen record
  // replaces the option but keeps its place in the list.
  const known = new Map([...options, ...chosen].map((reference) => [idOf(reference), reference]));
  // The records come back in the order of the reported ids. An id that is not known is dropped,
  // and clearing, which reports no ids, gives an empty list.
  const choose = (ids: Id[]): void => onChange(ids.flatMap((id) => known.get(id) ?? []));
  return (
    <div>
      <div id={headingId} className={classes.heading}>
        Attach Relevant Documents
      </div>
      <OptionSelect
        className={classes.wide}
        aria-labelledby={headingId}
        mode="multiple"
        allowClear
        showSearch={SEARCHED_BY_LABEL}
        placeholder="keyword of reference"
        options={[...known].map(([value, reference]) => ({ value, label: fieldsOf(reference).name }))}
        value={chosen.map(idOf)}
        onChange={choose}
      />
    </div>
  );
}
