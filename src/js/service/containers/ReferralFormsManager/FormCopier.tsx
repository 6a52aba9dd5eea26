/*
 * Lets the user search for a service or practice by name and copies the open form to the one
 * picked. Typing dispatches a fetch, whose results come back through the `organisations` prop and
 * become the options. Picking an option dispatches the copy straight away, without a further
 * question. Searches can overlap, so each claims the place of the latest and gives up its effect
 * once a newer one has claimed it.
 */
import { Select } from "antd";
import type { List } from "immutable";
import { type ReactElement, useState } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import type { Id, OrganisationEntry } from "../../../common/records/people/UserRecord";
import { ownerOf } from "../../../common/utils/cases/formOwner";
import { useAnswerPlace } from "../../../common/utils/server/useAnswerPlace";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { FormEntity } from "../../utils/formUsages";
import classes from "./ReferralFormsManager.module.css";

type FormCopierProps = FormEntity & {
  formId: Id;
  /** Those found for the typed text. */
  organisations: List<Persistent<OrganisationEntry>>;
  dispatch: Dispatch;
};

/** Copies the open form, as it was last saved, to an organisation that the user finds by its name. */
export function FormCopier({ entity, entityType, formId, organisations, dispatch }: FormCopierProps): ReactElement {
  const claimAnswer = useAnswerPlace();
  // Tells a failed search from one that found nothing; without it both would show the same empty
  // list.
  const [isUnanswered, setIsUnanswered] = useState(false);
  // An organisation that may not configure referral forms is not offered as a target. Services
  // also show their hospital, which tells apart departments of the same name.
  const options = organisations
    .filter((one) => one.get("canConfigureReferralForms"))
    .map((one) => ({
      value: one.get("id"),
      label: entityType === "service" ? `${one.get("name")} ${one.get("hospitalName")}` : one.get("name"),
    }));

  async function search(keywords: string): Promise<void> {
    // Claimed before the first `await`, so the order of the claims is the order of typing and not
    // that of loading.
    const isLatest = claimAnswer();
    // The notice of an earlier failure goes as soon as a new search begins.
    setIsUnanswered(false);
    const { UserManagementActions } = await import("../../../users/actions/UserManagementActions");
    const { FetchManagingOrganisations } = UserManagementActions.Actions;
    // The actions of the first text may come after those of the next one.
    if (!isLatest()) return;
    const isAnswered = await dispatch(FetchManagingOrganisations({ keywords, type: entityType }));
    // Asked again after the fetch: an older search that fails late must not put its notice over
    // the results of a newer one.
    if (isLatest()) setIsUnanswered(!isAnswered);
  }

  function copyTo(id: Id): void {
    // Both targets start as null and the computed key fills one: a service with id 12 gives
    // `toDepartmentId` 12 and `toPracticeId` null. The spread must come last to have that effect.
    const target = { toDepartmentId: null, toPracticeId: null, [TARGETS[entityType]]: id };
    dispatch(ReferralFormActions.Actions.CopyReferralForm({ ...ownerOf(entity, entityType), ...target, formId }));
  }

  return (
    <LabelledField label="Make a copy of this form in">
      {(id) => (
        <Select<Id>
          id={id}
          className={classes.search}
          classNames={{ popup: { root: classes.found } }}
          placeholder={`- Enter name of ${entityType} -`}
          suffixIcon={null}
          showSearch={{ filterOption: false, onSearch: search }}
          defaultActiveFirstOption={false}
          notFoundContent={isUnanswered ? `The ${entityType}s could not be loaded.` : null}
          options={[...options]}
          // Also the one that was chosen before: it may have been refused.
          onSelect={copyTo}
        />
      )}
    </LabelledField>
  );
}

/**
 * Indexed by `entityType`, so a form is copied to an owner of the same kind as the one it comes
 * from.
 */
const TARGETS = { service: "toDepartmentId", practice: "toPracticeId" } as const;
