/*
 * Chooses the one view that fills the work area by testing flags in the store in a fixed order,
 * where the first match returns and hides whatever lies further down. A learning zone beats a case
 * in progress, then come the message list, the patients, the files, and last the smaller sections
 * below Home. Nothing is kept here: each render reads the store afresh, and views change it
 * through dispatch. The views themselves come in by dynamic import through laterPanel, and the
 * breadcrumb is drawn here only for the files and for the sections that placeBelowHome names.
 */
import type { ReactElement } from "react";
import { Waiting } from "../../common/components/lists/Loaded";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { letterheadOf } from "../../common/utils/cases/letterhead";
import { NavigationBreadcrumb, type NaviItem } from "../components/frame/NavigationBreadcrumb";
import type { DoctorState } from "../store";
import { favouritesOf } from "../utils/favouritesOf";
import type { PatientSearchBox } from "./PatientsView";
import { type Sections, sectionsOf } from "./sections";

/**
 * Read once, when this module is evaluated, so a later change of the hash does not alter it. Only
 * the address that the page started with counts.
 */
const startsWithList = window.location.hash.startsWith("#/consultations");

/**
 * Of this wizard and MessagesView exactly one gets a true atOnce. With "#/consultations" at the
 * start it is the list; with another hash, or none, it is the wizard.
 */
const CreateCaseWizard = laterPanel(
  async () => (await import("../newVersion/component/CreateCaseWizard")).CreateCaseWizard,
  { atOnce: !startsWithList },
);
const MessagesView = laterPanel(async () => (await import("./MessagesView")).MessagesView, { atOnce: startsWithList });
const ActiveCasePanel = laterPanel(async () => (await import("../components/cases/ActiveCasePanel")).ActiveCasePanel);
const Correspondence = laterPanel(
  async () => (await import("../../common/components/patients/Correspondence")).Correspondence,
);
const FavouriteSpecialistPanel = laterPanel(
  async () => (await import("../components/calls/FavouriteSpecialistPanel")).FavouriteSpecialistPanel,
);
const ImageLibrary = laterPanel(async () => (await import("../components/files/ImageLibrary")).ImageLibrary);
const LearningZone = laterPanel(async () => (await import("../components/frame/LearningZone")).LearningZone);
const PatientsView = laterPanel(async () => (await import("./PatientsView")).PatientsView);
const VirtualConsultations = laterPanel(
  async () => (await import("../../common/components/calls/VirtualConsultations")).VirtualConsultations,
);

/**
 * One shared object, because MainPanels compares the place with it by identity. A fresh literal
 * with the same path would still show in the breadcrumb, but the specialists' panel would not be
 * drawn.
 */
const MY_SPECIALISTS: NaviItem = { path: "My Specialists" };

type MainPanelsProps = StoreProps<DoctorState> & { searchBox: PatientSearchBox };

/**
 * The work area that is open. The slices see to it that one view gives way to the next; the new-case view and the
 * learning zone come before all others.
 */
export function MainPanels({ store, dispatch, searchBox }: MainPanelsProps): ReactElement {
  const user = store.get("user");
  if (user.get("learningZone")) return <LearningZone store={store} dispatch={dispatch} />;
  // The flag alone opens this area; whether a call is there decides between the case and the
  // wizard for a new one. The call's id is the key, so another case mounts a fresh panel and local
  // state of the former one is dropped.
  if (store.get("livecall").get("livecall")) {
    const call = store.get("livecall").get("call");
    return call ? (
      <>
        <h1 className="visually-hidden">Current case</h1>
        <ActiveCasePanel
          key={call.get("id")}
          call={call}
          user={user}
          voip={store.get("voip")}
          store={store}
          dispatch={dispatch}
        />
      </>
    ) : (
      <>
        <h1 className="visually-hidden">New case</h1>
        <CreateCaseWizard store={store} user={user} dispatch={dispatch} />
      </>
    );
  }

  const list = store.get("messageList");
  const period = list.get("period");
  // An empty or missing period means that no list is open, and the tests below get their turn.
  if (period) {
    return (
      <MessagesView period={period} list={list} load={loadOf(store, "messages")} user={user} dispatch={dispatch} />
    );
  }
  if (store.get("patientList").get("show")) {
    return <PatientsView store={store} dispatch={dispatch} searchBox={searchBox} />;
  }

  const sections = sectionsOf(dispatch);
  if (store.get("images").get("show")) {
    return (
      <>
        <NavigationBreadcrumb
          spaced
          naviItems={{ path: "Home", onClick: sections.openHome, child: { path: "My Files" } }}
        />
        <ImageLibrary store={store} dispatch={dispatch} enableUpload fromDoctorPage />
      </>
    );
  }
  // Null stands for no section at all, so the breadcrumb below can count on a child.
  const place = placeBelowHome(store, sections);
  // The first list is asked for, and opens when the server lets it.
  if (!place) return <Waiting />;
  return (
    <>
      <NavigationBreadcrumb spaced naviItems={{ path: "Home", onClick: sections.openHome, child: place }} />
      {user.get("showCorrespondence") && (
        <Correspondence store={store} dispatch={dispatch} sender={letterheadOf(user)} />
      )}
      {user.get("showVirtualConsultations") && <VirtualConsultations store={store} dispatch={dispatch} />}
      {place === MY_SPECIALISTS && (
        <FavouriteSpecialistPanel
          favouriteSpecialists={store.get("favouriteSpecialists").get("list")}
          updateFavouriteSpecialist={favouritesOf(dispatch).updateFavouriteSpecialist}
        />
      )}
    </>
  );
}

/**
 * The order settles which name the trail shows, and whether the specialists appear. With
 * showCorrespondence and the favourites both on, the answer is Correspondence, so the identity
 * test in MainPanels fails and the specialists stay hidden until the flag goes.
 */
function placeBelowHome(store: MainPanelsProps["store"], sections: Sections): NaviItem | null {
  const user = store.get("user");
  if (user.get("showCorrespondence")) return { path: "Correspondence", onClick: sections.openCorrespondence };
  if (user.get("showVirtualConsultations")) {
    return { path: "Virtual Consultations", onClick: sections.openVirtualConsultations };
  }
  // The others lie over this one.
  if (store.get("favouriteSpecialists").get("show")) return MY_SPECIALISTS;
  return null;
}
