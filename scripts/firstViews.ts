import { resolve } from "node:path";
import { normalizePath, type Rolldown } from "vite";

/**
 * The views that a page opens with at one address or another. Each comes in one file: cut up by what it shares with
 * other screens it would come in some thirty, which are larger together and wait for each other.
 */
const FIRST_VIEWS: Record<string, Record<string, string>> = {
  doctor: {
    newCase: "src/js/doctor/newVersion/component/CreateCaseWizard/index.tsx",
    caseList: "src/js/doctor/containers/MessagesView.tsx",
  },
  services: { people: "src/js/service/containers/ServiceManager.tsx" },
  practices: { people: "src/js/practice/containers/PracticeManager/index.tsx" },
  vornalixAdmin: { users: "src/js/users/containers/UserManagementComponent.tsx" },
};

type Graph = Rolldown.ChunkingContext;

/** As the build names a file, on Windows too. */
const idOf = (file: string): string => normalizePath(resolve(file));

const SOURCES = idOf("src/js");

/** The sources that a view is made of. Of a library it needs a part, which the list of imports doesn't tell. */
function sourcesOf(view: string, graph: Graph): Set<string> {
  const found = new Set([idOf(view)]);
  for (const id of found) {
    for (const imported of graph.getModuleInfo(id)?.importedIds ?? []) {
      if (imported.startsWith(SOURCES)) found.add(imported);
    }
  }
  return found;
}

function filesOf(page: string, graph: Graph): Map<string, string> {
  const files = new Map<string, string>();
  for (const [name, view] of Object.entries(FIRST_VIEWS[page] ?? {})) {
    for (const id of sourcesOf(view, graph)) files.set(id, files.has(id) ? "views" : name);
  }
  return files;
}

/** Options for the build of one page. */
export function firstViews(page: string): Rolldown.RolldownOptions {
  if (!FIRST_VIEWS[page]) return {};
  let files: Map<string, string> | undefined;
  const name = (id: string, graph: Graph): string | undefined => {
    files ??= filesOf(page, graph);
    return files.get(id);
  };
  return {
    preserveEntrySignatures: "allow-extension",
    output: {
      codeSplitting: {
        includeDependenciesRecursively: false,
        groups: [{ name: page, tags: ["$initial"] }, { name }],
      },
    },
  };
}
