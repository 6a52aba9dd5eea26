import { Button } from "antd";
import type { ReactElement } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { EmptyListNotice } from "../../../common/components/EmptyListNotice";
import { MenuButton } from "../../../common/components/MenuButton";
import type { FormType, ReferralForm } from "../../../common/records/ReferralForm";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import {
  type FormEntity,
  type FormUser,
  getPracticeFormUsages,
  getServiceFormUsages,
  getUsagesAs,
  hubName,
  isFormInUse,
} from "../../utils/formUsages";
import classes from "./FormUsageBlock.module.css";
import { FormUsageTags } from "./FormUsageTags";
import { FORM_PURPOSES } from "./formPurposes";

type FormUsageBlockProps = FormEntity & { form: Persistent<ReferralForm>; dispatch: Dispatch };

type Use = { key: string; name: string; user: FormUser };

/** Who uses the open form, and a menu to change that for one purpose. */
export function FormUsageBlock({ form, dispatch, ...owner }: FormUsageBlockProps): ReactElement {
  const uses = usesOf(owner, form);
  const purposes = owner.entityType === "practice" ? (["questionnaireForm"] as const) : SERVICE_PURPOSES;
  const open = (purpose: FormType): void => {
    dispatch(ReferralFormActions.Actions.UsingReferralForm(getUsagesAs(purpose, owner, form)));
  };
  return (
    <section>
      <div className={classes.heading}>
        <h3>This form is used by</h3>
        <MenuButton
          placement="bottomRight"
          items={purposes.map((purpose) => ({
            key: purpose,
            label: FORM_PURPOSES[purpose].menu,
            onClick: () => open(purpose),
          }))}
        >
          <Button type="link" size="small">
            Use this form as
            <i className="fa fa-caret-down" aria-hidden="true" />
          </Button>
        </MenuButton>
      </div>
      {uses.length > 0 ? (
        <ol className={classes.uses}>
          {uses.map(({ key, name, user }) => (
            <li key={key}>
              <div>
                <span>{name}</span>
                <FormUsageTags item={user} form={form} />
              </div>
            </li>
          ))}
        </ol>
      ) : (
        <EmptyListNotice glyph="exclamation-circle">
          {isFormInUse(owner, form) ? "This form is used by outcomes only." : "This form is not being used."}
        </EmptyListNotice>
      )}
    </section>
  );
}

const SERVICE_PURPOSES = Object.keys(FORM_PURPOSES) as FormType[];

function usesOf({ entityType, entity }: FormEntity, form: Persistent<ReferralForm>): Use[] {
  if (entityType === "practice") {
    return getPracticeFormUsages(entity, form).get("used")
      ? [{ key: entityType, name: entity.get("name"), user: entity }]
      : [];
  }
  const usages = getServiceFormUsages(entity, form);
  return [
    ...(usages.get("usedByService") ? [{ key: entityType, name: entity.get("name"), user: entity }] : []),
    ...(usages.get("usedByPathways") ?? []).map((pathway) => ({
      key: `pathway ${pathway.get("id")}`,
      name: pathway.get("name"),
      user: pathway,
    })),
    ...(usages.get("usedByTriageHubs") ?? []).map((hub) => ({
      key: `hub ${hub.get("id")}`,
      name: hubName(entity, hub),
      user: hub,
    })),
  ];
}
