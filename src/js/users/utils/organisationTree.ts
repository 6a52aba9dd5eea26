import type { OrganisationTreeNode } from "../../common/records/administration/OrganisationTree";
import type { Id } from "../../common/records/people/UserRecord";
import { path } from "../../common/utils/server/path";
import type { SelectedOrganisation } from "../reducers/userManagement";

export const ROOT_KEY = "root";

/** The first node with this key, in the order of the tree, and the way to it from below the root. */
export function recursiveSearch(
  node: OrganisationTreeNode,
  key: string,
  path: OrganisationTreeNode[] = [],
): SelectedOrganisation | undefined {
  if (node.key === key) return { ...node, path };
  for (const child of node.children ?? []) {
    const found = recursiveSearch(child, key, [...path, child]);
    if (found) return found;
  }
  return undefined;
}

/** The commissioning group to which a node belongs. */
export const ccgOf = (key: string): string => key.split("/", 1)[0] ?? key;

/** A key is a path already; its steps are not. */
export const keyPath = (key: string): string =>
  key
    .split("/")
    .map((step) => path`${step}`)
    .join("/");

/** For organisations that are known without their place in the tree. */
export const practiceKey = (id: Id): string => `0/practices/${id}`;
export const serviceKey = (id: Id): string => `0/hospitals/0/departments/${id}`;

const PRACTICE = /\/practices\/([^/]+)$/;
const SERVICE = /\/departments\/([^/]+)$/;

export const isPractice = (key: string): boolean => PRACTICE.test(key);
export const isService = (key: string): boolean => SERVICE.test(key);

/** Whatever way leads to the organisation: its key without its place in the tree. */
export function placelessKey(key: string): string {
  const [practice, service] = [PRACTICE.exec(key)?.[1], SERVICE.exec(key)?.[1]];
  if (practice) return practiceKey(practice);
  return service ? serviceKey(service) : key;
}
