/*
 * Gathers the props of the forms designer from two places in the page's store: its referralForms
 * state and, for the user and the busy flag, the state beside it.
 */
import type { MapOf } from "immutable";
import type { StoreProps } from "../../common/immutable-store";
import type { CommonState } from "../../common/reducers/CommonState";
import { isFormEdited, type ReferralFormsState } from "../../common/reducers/referralForms";

type Page = CommonState & { referralForms: MapOf<ReferralFormsState> };

/** What the designer of forms takes from its page, whosever forms they are. */
export function designerProps({ store, dispatch }: StoreProps<Page>) {
  const designer = store.get("referralForms");
  // isEdited is worked out from the whole designer state at each call; the other values are handed
  // on as they are stored.
  return {
    forms: designer.get("forms"),
    form: designer.get("form"),
    formLayout: designer.get("formLayout"),
    selectedFormFieldIndex: designer.get("formSelectedField"),
    templateKeys: designer.get("templateKeys"),
    isEdited: isFormEdited(designer),
    isHeld: designer.get("isHeld"),
    isOutdated: designer.get("isOutdated"),
    user: store.get("user"),
    busy: store.get("ui").get("busy"),
    dispatch,
  };
}
