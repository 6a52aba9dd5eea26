/*
 * Lists who uses the open form and offers a menu that opens the usages dialog for one purpose. The
 * list is worked out from the owner's own record on each render, so it follows the store. Choosing
 * a purpose changes no usage yet: it dispatches the usages as they stand, and the dialog starts
 * from those.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { MenuButton } from "../../../common/components/controls/MenuButton";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { FormType, ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import {
  type FormEntity,
  getPracticeFormUsages,
  getServiceFormUsages,
  getUsagesAs,
  isFormInUse,
  usersAmong,
} from "../../utils/formUsages";
import classes from "./FormUsageBlock.module.css";
import { FormUsageTags } from "./FormUsageTags";
import { FORM_PURPOSES } from "./formPurposes";

type FormUsageBlockProps = FormEntity & { form: Persistent<ReferralForm>; dispatch: Dispatch };

/** Who uses the open form, and a menu to change that for one purpose. */
export function FormUsageBlock({ form, dispatch, ...owner }: FormUsageBlockProps): ReactElement {
  const users = usersOf(owner, form);
  // A practice can use a form as a questionnaire only, so its menu has one item; a service gets
  // every purpose.
  const purposes = owner.entityType === "practice" ? (["questionnaireForm"] as const) : SERVICE_PURPOSES;
  // The usages are computed at the click, from the owner and form of the latest render.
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
      {users.length > 0 ? (
        <ol className={classes.uses}>
          {users.map(({ key, name, user }) => (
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

/**
 * Stands below the component that reads it, which works because it is read at render, after the
 * module has been evaluated. The menu follows the order of the keys in `FORM_PURPOSES`. The cast
 * is needed since `Object.keys` is typed as `string[]`.
 */
const SERVICE_PURPOSES = Object.keys(FORM_PURPOSES) as FormType[];

/**
 * Gives both kinds of owner the same shape. A practice has no parts, so it yields one entry for
 * itself or an empty list; a service can yield several entries.
 */
function usersOf({ entityType, entity }: FormEntity, form: Persistent<ReferralForm>): ReturnType<typeof usersAmong> {
  if (entityType === "service") return usersAmong(entity, getServiceFormUsages(entity, form));
  const isUsed = getPracticeFormUsages(entity, form).get("used");
  return isUsed ? [{ key: entityType, name: entity.get("name"), user: entity }] : [];
}
