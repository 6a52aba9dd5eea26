const KEY = "vornalix_role";

/** What follows the password, fetched while it is typed: the choice of an organisation and, likely, the same role's page. */
export function fetchNextScreens(): void {
  import("../components/SelectOrganisation");
  fetchRolePage(localStorage.getItem(KEY) ?? "doctor");
}

/** Keeps what the role's page begins with in the browser's cache, for now and for the next time. */
export function fetchRolePage(role: string): void {
  localStorage.setItem(KEY, role);
  // Written into the built page alone.
  const list = document.getElementById("page-files")?.textContent;
  const files: Record<string, string[]> = list ? JSON.parse(list) : {};
  // The frame stands in for an application that does not exist yet.
  for (const file of files[role] ?? files.frame ?? []) {
    // An answer that is not read to its end is not kept.
    fetch(file, { priority: "low" })
      .then((response) => response.blob())
      .catch(() => {});
  }
}
