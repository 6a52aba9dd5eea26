/*
 * Draws the filters of a search as selects, a date range and a pair of radio buttons. Their values
 * are read from the images state and each change is reported through onChange as a partial set of
 * search fields, so nothing is remembered here. Which filters appear depends on the disable flags,
 * on the user's role and on whether a list of clinicians was handed in.
 */
import type { List, MapOf } from "immutable";
import { type ReactElement, useId } from "react";
import { LabelledField } from "../../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../../common/components/controls/PlainSelect";
import type { Id } from "../../../../common/records/people/UserRecord";
import { type ImageSearchFields, type ImagesState, uploadDays } from "../../../../common/reducers/images";
import type { UserState } from "../../../../common/reducers/user";
import { DateRange } from "./DateRange";
import classes from "./SearchOptions.module.css";

export type Clinicians = List<MapOf<{ id: Id; fullname: string }>>;

export type SearchOptionsProps = {
  images: MapOf<ImagesState>;
  user: MapOf<UserState>;
  clinicians?: Clinicians;
  disableDeleted?: boolean;
  disableConsent?: boolean;
  onChange: (fields: Partial<ImageSearchFields>) => void;
};

/**
 * Values are text because that is what a select works with; filter converts what the store holds.
 */
type Choice = { value: string; label: string };

const NOT_FILTERED: Choice = { value: "", label: "- not filtered -" };

/**
 * The text after a plus sign is the metadata key by which groupFiles, too, tells virtual
 * consultations and questionnaires from other videos and PDFs.
 */
const FILE_TYPES: Choice[] = [
  { value: "", label: "- any -" },
  { value: "image/", label: "Images" },
  { value: "video/", label: "Videos" },
  { value: "video/mp4+videoConsultationId", label: "Virtual Consultations" },
  { value: "application/pdf+Vornalix/QuestionnaireId", label: "Questionnaires" },
];

/**
 * There is no unfiltered choice here, unlike in the other lists: a search is for deleted files or
 * for the rest.
 */
const DELETED: Choice[] = [
  { value: "false", label: "No" },
  { value: "true", label: "Deleted only" },
];

const CONSENTED: Choice[] = [NOT_FILTERED, { value: "true", label: "Yes" }, { value: "false", label: "No" }];

const CONNECTIONS: Choice[] = [
  NOT_FILTERED,
  { value: "EMIS", label: "EMIS" },
  { value: "SystmOne", label: "SystmOne" },
];

const SENSITIVE: Choice[] = [
  NOT_FILTERED,
  { value: "false", label: "Hide sensitive images" },
  { value: "true", label: "Show only sensitive images" },
];

/**
 * These are real booleans, not text, because Origin compares them with === to the stored value.
 */
const ORIGINS = [
  { value: true, label: "My Files" },
  { value: false, label: "Practice Files" },
];

/** What narrows a search down besides the keyword. */
export function SearchOptions(props: SearchOptionsProps): ReactElement {
  const { images, user, clinicians, onChange } = props;
  // Doctors and their assistants are treated alike; both the connection filter and the origin
  // depend on this.
  const isReferrer = user.get("isDoctor") || user.get("isDoctorAssistant");

  // Builds one select for one search field. A stored true is shown as "true", and null or
  // undefined as "", which picks the unfiltered choice where there is one. Changes travel back as
  // text: choosing "Deleted only" reports { hidden: "true" }, so a field may hold a boolean or its
  // text, and String makes both match an option.
  function filter(field: keyof ImageSearchFields, label: string, options: Choice[]): ReactElement {
    return (
      <LabelledField label={label}>
        {(id) => (
          <PlainSelect
            id={id}
            options={options}
            value={String(images.get(field) ?? "")}
            onChange={(value) => onChange({ [field]: value })}
          />
        )}
      </LabelledField>
    );
  }

  // An empty list of clinicians still counts as given: the select then offers just the unfiltered
  // choice, and the origin stays hidden.
  return (
    <div className={classes.options}>
      {filter("mimeTypes", "File type", FILE_TYPES)}
      {!props.disableDeleted && filter("hidden", "Show deleted?", DELETED)}
      <fieldset>
        <legend>Upload date</legend>
        <DateRange {...uploadDays(images)} onChange={onChange} />
      </fieldset>
      {!props.disableConsent && filter("consented", "Consented for teaching", CONSENTED)}
      {isReferrer && filter("filterConnection", "Uploaded to", CONNECTIONS)}
      {filter("sensitiveFlag", "Flagged as sensitive", SENSITIVE)}
      {clinicians && filter("clinicians", "Clinicians", [NOT_FILTERED, ...clinicians.map(clinicianChoice)])}
      {/* An organisation's library holds everybody's. */}
      {isReferrer && !clinicians && <Origin isOwn={images.get("origin")} onChange={(origin) => onChange({ origin })} />}
    </div>
  );
}

function clinicianChoice(clinician: ReturnType<Clinicians["first"]> & object): Choice {
  // The id becomes text so that it equals the value that filter makes of the stored one.
  return { value: String(clinician.get("id")), label: clinician.get("fullname") };
}

/** Whose uploads are searched. */
function Origin({ isOwn, onChange }: { isOwn: boolean; onChange: (isOwn: boolean) => void }): ReactElement {
  // A shared name makes the two radio buttons exclude each other; one from useId keeps them apart
  // from another copy of this form on the page.
  const name = useId();
  return (
    <fieldset>
      <legend>Origin</legend>
      <span className={classes.choices}>
        {ORIGINS.map(({ value, label }) => (
          <label key={label}>
            <input type="radio" name={name} checked={isOwn === value} onChange={() => onChange(value)} /> {label}
          </label>
        ))}
      </span>
    </fieldset>
  );
}
