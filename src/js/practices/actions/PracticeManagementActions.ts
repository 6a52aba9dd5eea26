/*
 * Defines the actions with which administrators list, edit and save practices and change their
 * logos. The requests are left to a shared helper, which is set up here with the practices'
 * address, their slice of the state and the conversions of their fields. The helper reports back
 * through FetchedList, Saved and SearchList, so its results reach the reducer as ordinary actions.
 * SearchList, Save and both logo actions go through it.
 */
import { type EditedBody, type ListPage, managedOrganisations } from "../../common/actions/managedOrganisations";
import { notAcceptedFile } from "../../common/actions/notAcceptedFile";
import type { Id } from "../../common/records/people/UserRecord";
import type { AdministeredPractice } from "../../common/records/practices/PracticeRecord";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import type { AdminPageState } from "../../vornalixAdmin/store";
import type { PracticeList } from "../reducers/practiceManagement";
import { getEditingDataBySelectedItem, type PracticeBody, practiceBody } from "../utils/practiceForm";

/**
 * PracticeManagementActions is declared further down and uses this helper in turn. It is therefore
 * named only inside functions, which run once both exist; reading it directly here would throw
 * while the module loads.
 */
const practices = managedOrganisations<PracticeList, AdministeredPractice, PracticeBody>({
  name: "practices",
  address: "/api/admin/practices",
  slice: (context) => context.currentState<AdminPageState>().get("practiceManagement"),
  show: (list) => PracticeManagementActions.Actions.FetchedList(list),
  take: (practice) => PracticeManagementActions.Actions.Saved(practice),
  refresh: () => PracticeManagementActions.Actions.SearchList(),
  ccgs: (context) =>
    context.currentState<AdminPageState>().get("practiceManagement").get("selectedItem")?.get("ccgs") ?? [],
  // Takes the same way as the form, from record to editing data to body, so that a practice from
  // the server can be compared with a typed one field by field.
  bodyOf: (practice) => practiceBody(getEditingDataBySelectedItem(practice)),
  // A practice without any system has the field, too: left out, it would count as not edited.
  read: ({ systemConfig, ...body }) => ({ ...body, systemConfig: systemConfig ? JSON.parse(systemConfig) : undefined }),
  // The system is text on one side and an object on the other, which lets its parts be compared. A
  // missing system passes through unchanged, as stringifying null would give the text "null".
  write: ({ systemConfig, ...body }) => ({ ...body, systemConfig: systemConfig && JSON.stringify(systemConfig) }),
  labels: {
    odsCode: "ODS code",
    parentCcg: "Parent CCG",
    reportEmailAddress: "Report destination email",
    systemConfig: "GP system",
  },
});

/** What the system's administrators do with its practices. Other sets of their page have actions of the same names. */
export const PracticeManagementActions = buildActions(
  {
    UpdateSearchKeyword: SimpleAction<string>(),
    // Without a page, what to ask for is left to the helper; a partial one such as { offset: 2 }
    // names just what differs.
    SearchList: (context: HandlerContext<ListPage>, page?: Partial<ListPage>): Promise<void> =>
      practices.search(context, page),
    FetchedList: SimpleAction<Partial<PracticeList>>(),

    SelectItem: SimpleAction<AdministeredPractice>(),
    EditingItem: SimpleAction(),
    CancelEditingItem: SimpleAction(),
    UpdateField: SimpleAction<Partial<AdministeredPractice>>(),

    /** Tells whether the server has it. */
    Save: (context: HandlerContext, practice: EditedBody<PracticeBody>): Promise<boolean> =>
      practices.save(context, practice),
    Saved: SimpleAction<AdministeredPractice>(),

    async UploadPracticeLogo(context: HandlerContext, logo: { practiceId: Id; picture: File }): Promise<void> {
      const { practiceId, picture } = logo;
      // Passed on as a function and not started here, so that the helper decides when the upload
      // begins and can deal with its failure. notAcceptedFile goes along to explain a refused
      // file.
      const upload = () => http.upload<AdministeredPractice>(logosOf(practiceId), { picture });
      await practices.change(context, practiceId, upload, notAcceptedFile);
    },

    async RemovePracticeLogo(context: HandlerContext, { practiceId }: { practiceId: Id }): Promise<void> {
      await practices.change(context, practiceId, () => http.delete(logosOf(practiceId)));
    },
  },
  "practiceManagement",
);

/**
 * Uploading and removing share this address and differ only in the method.
 */
const logosOf = (practiceId: Id): string => path`/api/admin/practices/${practiceId}/logos`;
