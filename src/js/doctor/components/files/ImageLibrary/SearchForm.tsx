/*
 * Draws the search area above the library: keyword, further options, a summary of the results, the
 * patient's banner and the grouping buttons. The search itself lives in the store's images; edits
 * leave through onChange, and submitting the form calls onSearch. Whether the options are open is
 * the one thing kept here, and it also bears on whether the grouping row is seen. The buttons for
 * selected files are built by the caller and merely placed.
 */
import { Button, Input } from "antd";
import { type FormEvent, type ReactElement, type ReactNode, useId, useState } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { SearchWell } from "../../../../common/components/lists/SearchWell";
import { PatientBanner } from "../../../../common/components/patients/PatientBanner";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { plain } from "../../../../common/utils/store/persistent";
import type { Grouping } from "./groupFiles";
import classes from "./SearchForm.module.css";
import { SearchOptions, type SearchOptionsProps } from "./SearchOptions";
import { summary } from "./summary";

type SearchFormProps = SearchOptionsProps & {
  dispatch: Dispatch;
  disableNhsNumberSearch?: boolean;
  disableActions?: boolean;
  /** What can be done with the selected files. */
  actions: ReactNode;
  onSearch: () => void;
  /** Empties the keyword, also one that a GP system has set. */
  onClear: () => void;
  onGroup: (groupBy: Grouping) => void;
};

/**
 * The buttons appear in this order, and each groupBy has to be a key of the rules in groupFiles.
 */
const GROUPINGS: { groupBy: Grouping; label: string }[] = [
  { groupBy: "date", label: "Date" },
  { groupBy: "patient", label: "Patient" },
  { groupBy: "uploader", label: "Uploader" },
  { groupBy: "fileType", label: "File type" },
];

/** What is searched for, what was found, and how it is shown. */
export function SearchForm(props: SearchFormProps): ReactElement {
  // What remains in fields is meant for SearchOptions, including the disable flags and onChange.
  // KeywordRow gets the whole props instead, as it needs onClear too.
  const { images, dispatch, actions, onSearch, onGroup, ...fields } = props;
  const [showOptions, setShowOptions] = useState(false);
  const results = images.get("results");
  // The banner stands for the whole result, so it needs a patientCount of exactly 1; then the
  // first file's record will do for all. Without files the chain ends in undefined and no banner
  // is drawn.
  const patient = results.get("patientCount") === 1 ? results.get("items")?.first()?.get("patientRecord") : undefined;

  function search(event: FormEvent): void {
    // Without this the browser would submit the form itself and load a new page.
    event.preventDefault();
    onSearch();
  }

  // The status element stays in place even when it is empty, so that screen readers announce a
  // summary that appears in it later. With disableActions the grouping row is hidden until the
  // options are opened.
  return (
    <SearchWell>
      <form className={classes.form} onSubmit={search}>
        {!props.disableNhsNumberSearch && <KeywordRow {...props} />}
        {showOptions && <SearchOptions {...fields} images={images} />}
        <div className={classes.row}>
          <span role="status">{results.get("count") > 0 && summary(images)}</span>
          <TextLink aria-expanded={showOptions} onClick={() => setShowOptions(!showOptions)}>
            <i className={`fa fa-chevron-${showOptions ? "up" : "down"}`} aria-hidden="true" />{" "}
            {showOptions ? "hide" : "show"} options
          </TextLink>
        </div>
      </form>
      {patient && (
        <div className={classes.patient}>
          <PatientBanner {...named(plain<FilePatient>(patient))} dispatch={dispatch} />
        </div>
      )}
      {(!props.disableActions || showOptions) && (
        <div className={classes.row}>
          <fieldset className={classes.groupings}>
            <legend>Group by</legend>
            {GROUPINGS.map(({ groupBy, label }) => (
              <Button
                key={groupBy}
                type={images.get("groupBy") === groupBy ? "primary" : "default"}
                aria-pressed={images.get("groupBy") === groupBy}
                onClick={() => onGroup(groupBy)}
              >
                {label}
              </Button>
            ))}
          </fieldset>
          {actions}
        </div>
      )}
    </SearchWell>
  );
}

type FilePatient = NonNullable<PatientFileRecord["patientRecord"]>;

/** Files may know no more of a patient than the whole name. */
function named(patient: FilePatient): FilePatient {
  // The banner is given the whole name as a first name when there is no surname: a record with
  // just the fullName "Anne Bell" gets the firstName "Anne Bell". The copy leaves the stored
  // record as it was.
  return patient.surname ? patient : { ...patient, firstName: patient.fullName };
}

/**
 * While lockSearch is set the field cannot be typed in, but the clear link stays, as it is the way
 * out of a locked search. A keyword of nothing but spaces offers no link.
 */
function KeywordRow({ images, onChange, onClear }: SearchFormProps): ReactElement {
  const id = useId();
  const keyword = images.get("keyword") ?? "";
  return (
    <div className={classes.keyword}>
      <span>
        <label htmlFor={id}>Keyword</label> {keyword.trim() && <TextLink onClick={onClear}>(clear)</TextLink>}
      </span>
      <Input
        id={id}
        autoComplete="off"
        placeholder="NHS number, date of birth or name"
        disabled={images.get("lockSearch")}
        value={keyword}
        onChange={(event) => onChange({ keyword: event.target.value })}
      />
      <Button type="primary" danger htmlType="submit" icon={<MaterialIcon name="search" />}>
        Search
      </Button>
    </div>
  );
}
