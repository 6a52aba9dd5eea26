/*
 * Lays out the form designer: the choice of a form and its settings, the grid of its fields, and
 * the settings of the selected field. It keeps no form state of its own: the forms, the open one
 * and the index of the selected field come in as props, and changes go out through `dispatch`.
 * `useFormGuard` watches over unsaved edits, and its question is handed to the selector as
 * `mayReplace`. While the form is held or outdated the columns are inert, but the heading, the
 * offer to load again and the usages dialog stay outside that and can still be used.
 */
import { Button } from "antd";
import { List } from "immutable";
import { type ComponentProps, type ReactElement, useRef } from "react";
import { flushSync } from "react-dom";
import { fetchFormOwner } from "../../../common/actions/fetchFormOwner";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import { LoadFailure } from "../../../common/components/lists/LoadFailure";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import type { ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import type { OrganisationEntry } from "../../../common/records/people/UserRecord";
import type { FormLayout } from "../../../common/utils/cases/referralForm";
import { useFocusBack } from "../../../common/utils/screen/useFocusBack";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PracticeHeadingRow } from "../../../practice/containers/PracticeHeadingRow";
import type { FormEntity } from "../../utils/formUsages";
import { FieldSettingsPanel } from "../FieldSettingsPanel";
import { FormSettingsPanel } from "../FormSettingsPanel";
import { ReferralFormUsagesModal } from "../ReferralFormUsagesModal";
import { FormSelectorPanel } from "./FormSelectorPanel";
import classes from "./ReferralFormsManager.module.css";
import { useFormGuard } from "./useFormGuard";

const { ExportReferralForm, SelectReferralFormField } = ReferralFormActions.Actions;

type Form = Persistent<ReferralForm>;

/** Nothing is there before the organisation's record has come. */
type GivenEntity = FormEntity | { entityType: FormEntity["entityType"]; entity: null | undefined };

type ReferralFormsManagerProps = GivenEntity & {
  forms: List<Form>;
  /**
   * Without an open form only the heading and the selector are shown.
   */
  form: Form | null | undefined;
  formLayout: FormLayout;
  /** The place of the selected field. */
  selectedFormFieldIndex: number | null | undefined;
  templateKeys?: List<string>;
  managingOrganizations?: List<Persistent<OrganisationEntry>>;
  user: ComponentProps<typeof ServiceHeadingRow>["user"];
  /**
   * Also hides the offer to load an outdated form again, so it does not appear while a request is
   * still running.
   */
  busy: boolean;
  dispatch: Dispatch;
  /** The form has edits that are not saved. */
  isEdited?: boolean;
  /** It takes no edits: it is on its way to the server, or another form on its way to its place. */
  isHeld?: boolean;
  /** The server has it, and has not told yet what came of it. */
  isOutdated?: boolean;
};

/** Where the forms of a service or practice are designed. */
export function ReferralFormsManager(props: ReferralFormsManagerProps): ReactElement | null {
  const { form, isEdited = false, isHeld = false, isOutdated = false, dispatch } = props;
  // An outdated form is locked as well: edits made before the outcome is known would rest on a
  // version that the next fetch may replace.
  const isInert = isHeld || isOutdated;
  // An inert part of the page can't hold the focus, so a user typing in a field loses it whenever
  // the columns are locked.
  useFocusBack(isInert);
  const settings = useRef<HTMLFormElement>(null);
  // The guard gets a form only while that form has edits. Otherwise it gets null, and its question
  // is answered with true at once.
  const steady = useSteadyProps({ mayReplace: useFormGuard(isEdited && form ? form : null, dispatch) });

  const entity: Holding<{ canConfigureReferralForms?: boolean }> | null | undefined = props.entity;
  // This return has to stay below the hooks. The record may arrive on a later render, and React
  // needs the same hooks in the same order each time.
  if (!entity?.get("canConfigureReferralForms")) return null;
  const { forms, formLayout, selectedFormFieldIndex, templateKeys = List(), managingOrganizations, busy } = props;
  // Taken apart, the entity and its type no longer vouch for each other to the compiler. The cast
  // joins them again, so that testing `owner.entityType` below also settles which kind of record
  // it is. It relies on the check above having ruled out a missing entity.
  const owner = { entity, entityType: props.entityType } as FormEntity;
  const isMobile = formLayout === "mobile";
  // The index is tested by type because 0 is the first field, which a test for truth would treat
  // as no selection.
  const field =
    typeof selectedFormFieldIndex === "number" ? form?.get("fields")?.get(selectedFormFieldIndex) : undefined;
  // The usages travel on the form itself, and their dialog is open exactly as long as the form has
  // them.
  const usages = form?.get("usages");

  function selectField(selected: Persistent<ReferralFormField>): void {
    // The panel is measured right after this, so React has to have rendered the new selection by
    // then. With an ordinary dispatch the position could still be that of the previous content.
    flushSync(() => dispatch(SelectReferralFormField(selected)));
    // On a phone its settings stand below the whole form.
    const panel = settings.current;
    // With a window 600 pixels high, a panel that starts at 900 is scrolled to, while one that
    // starts at 500 is left alone. On a wide screen the page therefore doesn't jump with each
    // selection.
    if (panel && panel.getBoundingClientRect().top > window.innerHeight) panel.scrollIntoView();
  }

  // The selector is given the entry of `forms` with the open form's id rather than the open form,
  // which may carry edits. A form that is not in the list is passed as it is. The form settings
  // receive a form whose fields have been emptied, so the fields must not be read or written back
  // from there.
  return (
    <>
      {owner.entityType === "service" ? (
        <ServiceHeadingRow service={owner.entity} user={props.user} dispatch={dispatch} />
      ) : (
        <PracticeHeadingRow practice={owner.entity} user={props.user} dispatch={dispatch} />
      )}
      {isOutdated && !busy && (
        <LoadFailure what="saved form" staysInSight onRetry={() => fetchFormOwner({ dispatch }, owner.entityType)} />
      )}
      <div className={classes.columns} inert={isInert}>
        <div>
          <FormSelectorPanel
            {...owner}
            forms={forms}
            form={forms.find((one) => one.get("id") === form?.get("id")) ?? form}
            isEdited={isEdited}
            {...steady}
            managingOrganizations={managingOrganizations}
            dispatch={dispatch}
          />
          {form && (
            <FormSettingsPanel
              {...owner}
              form={form.set("fields", List())}
              formLayout={formLayout}
              dispatch={dispatch}
            />
          )}
        </div>
        {form && (
          <>
            <DashboardPanel
              title={`Form Layout ${isMobile ? "(Mobile)" : ""}`}
              titleButtons={
                <Button type="link" size="small" onClick={() => dispatch(ExportReferralForm(form))}>
                  Export
                </Button>
              }
            >
              <ReferralFormGrid
                form={form}
                responsive={false}
                mobile={isMobile}
                showGrid
                editing
                selected={field}
                onSelectField={selectField}
                disableOcr
                disableSpeechRecognition
                dispatch={dispatch}
              />
            </DashboardPanel>
            <FieldSettingsPanel
              ref={settings}
              {...owner}
              field={field}
              form={form}
              formLayout={formLayout}
              templateKeys={templateKeys}
              dispatch={dispatch}
            />
          </>
        )}
      </div>
      {form && usages && (
        <ReferralFormUsagesModal {...owner} usages={usages} form={form} busy={busy} dispatch={dispatch} />
      )}
    </>
  );
}
