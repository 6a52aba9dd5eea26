/*
 * Draws the controls for one form field and turns each edit into a store action. Most edits run
 * through `update`, which dispatches a partial change for the selected field; the new `field` then
 * comes back as a prop, so the controls keep no copy of it here. The field's kind decides which
 * controls appear, through the `FIELD_KINDS` table and a few direct comparisons. Deleting a field
 * and taking a text out of the report first wait for a confirmation. Saving concerns the whole
 * form and needs its owner, while copying needs the layout.
 */
import { List } from "immutable";
import { type ChangeEvent, memo, type ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { CheckboxInput } from "../../../common/components/CheckboxInput";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { TextBox } from "../../../common/components/controls/TextBox";
import { RichTextInput } from "../../../common/components/RichTextInput";
import type { FieldKind, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { ownerOf } from "../../../common/utils/cases/formOwner";
import { type FormLayout, PLACEMENT_KEYS } from "../../../common/utils/cases/referralForm";
import { fieldPictureAddress } from "../../../common/utils/files/fieldPictureAddress";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { FormEntity } from "../../utils/formUsages";
import { Bounds } from "./Bounds";
import { Condition } from "./Condition";
import { DataLink } from "./DataLink";
import { FieldButtons } from "./FieldButtons";
import classes from "./FieldSettingsPanel.module.css";
import { FIELD_KINDS } from "./fieldKinds";
import { GridPosition } from "./GridPosition";
import { IconPlaceholder } from "./IconPlaceholder";
import { TextArea } from "./TextArea";

/**
 * Of these, the removal is the one that is told its field. Updates, copies and leaving the options
 * carry no field, so they count on the selected field being the one shown here.
 */
const {
  CopyReferralFormField,
  LeaveReferralFormOptions,
  RemoveReferralFormField,
  SetZendeskAndSaveReferralForm,
  UpdateSelectedField,
} = ReferralFormActions.Actions;

/**
 * String keys keep the order in which they are written, so the table also sets the order of the
 * list. The cast is needed because `Object.keys` is typed as plain strings.
 */
const KINDS = Object.keys(FIELD_KINDS) as FieldKind[];

/** Its toolbar is heavy, and has nothing to do with what is typed elsewhere. */
const Prompt = memo(RichTextInput);

type Field = Persistent<ReferralFormField>;

/**
 * `FormEntity` adds the `entity` and `entityType` that the form belongs to; they are gathered as
 * `owner` below.
 */
type FieldSettingsProps = FormEntity & {
  field: Field;
  /** All fields of its form. */
  fields: List<Field>;
  /** The one that is edited now, and how many tracks it has. */
  layout: FormLayout;
  /**
   * With `rows`, the upper limit for the field's position and spans in the present layout.
   */
  columns: number;
  rows: number;
  /**
   * Read again at each render, so it must allow more than one pass: a spent generator would leave
   * no keys to offer.
   */
  templateKeys: Iterable<string>;
  /** The form has something to save. */
  isChanged: boolean;
  /** The field has been deleted. */
  onRemove: () => void;
  dispatch: Dispatch;
};

/** All that is set for one field. Another field needs another `key`: what is still being written is meant for this one. */
export const FieldSettings = memo(function FieldSettings(props: FieldSettingsProps): ReactElement {
  // What is left over in `owner` decides whether the kinds for practices are listed, and whose
  // form is saved.
  const { field, fields, layout, columns, rows, templateKeys, isChanged, onRemove, dispatch, ...owner } = props;
  const isShown = useIsShown();
  // Handlers for the memoised children. Functions written inline would be new at each render, and
  // the heavy prompt editor and picture boxes would be drawn again for each letter typed
  // elsewhere.
  const { update, changePrompt, changePictureDesktop, changePictureMobile } = useSteadyProps({
    /** What comes late, such as a picture, must not be given to the field that is selected by then. */
    update(changes: Partial<ReferralFormField>): void {
      // `UpdateSelectedField` names no field, so a late call would land on whichever is selected.
      // Another field mounts another instance of this component, and the old one's calls end here.
      if (isShown()) dispatch(UpdateSelectedField(changes));
    },
    // The editor hands over an event-like object with the text in `target.value`; the prompt is
    // stored as the field's `name`.
    changePrompt: ({ target }: { target: { value: string } }) => update({ name: target.value }),
    changePictureDesktop: (pictureDesktop: ReferralFormField["pictureDesktop"]) => update({ pictureDesktop }),
    changePictureMobile: (pictureMobile: ReferralFormField["pictureMobile"]) => update({ pictureMobile }),
  });

  const kind = field.get("componentType");
  // A kind that the table lacks yields an empty object, so the description and placeholder boxes
  // are left out instead of the destructuring throwing.
  const { description, note, hasPlaceholder } = FIELD_KINDS[kind] ?? {};
  // The names of the four placement properties for this layout, so that the same controls read
  // either the desktop or the mobile position.
  const place = PLACEMENT_KEYS[layout];

  const linked = field.get("thirdPartyDataKey") ?? "";
  // Holds this field's own key as well, so the list for `DataLink` leaves it out and passes it as
  // `value` alone. Unlinked fields add null or undefined, which match no string key.
  const used = new Set(fields.map((other) => other.get("thirdPartyDataKey")));

  async function includeInReport({ target }: ChangeEvent<HTMLInputElement>): Promise<void> {
    // The checkbox says "include" while the stored flag says "hide", so the value is turned round:
    // unchecking gives `hideOnReport: true`.
    const isLeftOut = !target.checked;
    const message =
      "Removing text from the report will mean that anyone reading it will not see this text. Are you sure you want to continue?";
    // Ticking the box again needs no question. After a refusal nothing is dispatched, and as the
    // box is drawn from `hideOnReport`, it stays ticked.
    if (isLeftOut && !(await confirmed({ dispatch }, { message }))) return;
    update({ hideOnReport: isLeftOut });
  }

  async function remove(): Promise<void> {
    const message = "Are you sure you want to delete this field?";
    if (!(await confirmed({ dispatch }, { message }))) return;
    // Given the field itself, so the deletion doesn't depend on what is selected once the question
    // has been answered.
    dispatch(RemoveReferralFormField(field));
    // Comes after the dispatch, as the parent then moves the focus to a button that outlives this
    // field's settings.
    onRemove();
  }

  // `FieldButtons` is memoised and gets nothing else but `isChanged`, so handlers that stay the
  // same spare it a render at each key typed.
  const buttons = useSteadyProps({
    save: () => void dispatch(SetZendeskAndSaveReferralForm(ownerOf(owner.entity, owner.entityType))),
    remove: () => void remove(),
    copy: () => void dispatch(CopyReferralFormField({ isMobile: layout === "mobile" })),
  });

  return (
    <div className={classes.settings}>
      <LabelledField label="Type">
        {(id) => (
          <PlainSelect
            id={id}
            value={kind}
            options={KINDS.filter(
              (one) => one === kind || owner.entityType === "practice" || !FIELD_KINDS[one].isForPracticesOnly,
            ).map((one) => ({ value: one, label: FIELD_KINDS[one].label }))}
            onChange={(componentType) => update({ componentType })}
          />
        )}
      </LabelledField>
      <GridPosition
        layout={layout}
        columns={columns}
        rows={rows}
        col={field.get(place.col)}
        row={field.get(place.row)}
        colSpan={field.get(place.colSpan)}
        rowSpan={field.get(place.rowSpan)}
        onChange={update}
      />
      <div className={classes.pair}>
        <IconPlaceholder
          placeholder="Desktop picture"
          address={fieldPictureAddress(field, "pictureDesktop")}
          maxSize={1024}
          onChange={changePictureDesktop}
          dispatch={dispatch}
        />
        <IconPlaceholder
          placeholder="Mobile picture"
          address={fieldPictureAddress(field, "pictureMobile")}
          maxSize={600}
          onChange={changePictureMobile}
          dispatch={dispatch}
        />
      </div>
      <div className={classes.prompt}>
        <Prompt label="Prompt" value={field.get("name")} onChange={changePrompt} showUploadBtn dispatch={dispatch} />
      </div>
      {kind === "Number" && (
        <LabelledField label="Unit">
          {(id) => (
            <TextBox
              id={id}
              value={field.get("unit") ?? ""}
              onChange={({ target }) => update({ unit: target.value })}
            />
          )}
        </LabelledField>
      )}
      {(kind === "Number" || kind === "FileUpload") && <Bounds field={field} onChange={update} />}
      {description && (
        <TextArea
          label={description}
          note={note}
          value={field.get("description")}
          onChange={(text) => update({ description: text })}
          onLeave={() => dispatch(LeaveReferralFormOptions())}
        />
      )}
      {hasPlaceholder && (
        <TextArea
          label="Placeholder"
          value={field.get("placeholder")}
          onChange={(placeholder) => update({ placeholder })}
        />
      )}
      {kind === "StaticText" && (
        <CheckboxInput
          label="Include text in report"
          value={field.get("hideOnReport") !== true}
          onChange={includeInReport}
        >
          Yes
        </CheckboxInput>
      )}
      {kind !== "StaticText" && kind !== "FileUpload" && (
        <CheckboxInput
          label="Optional"
          value={field.get("required")}
          onChange={({ target }) => update({ required: target.checked })}
        >
          Required
        </CheckboxInput>
      )}
      <Condition field={field} fields={fields} onChange={update} />
      <DataLink value={linked} keys={List(templateKeys).filterNot((key) => used.has(key))} onChange={update} />
      <FieldButtons isChanged={isChanged} {...buttons} />
    </div>
  );
});
