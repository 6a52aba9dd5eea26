/*
 * Draws a page of library files as collapsible groups of tiles. groupFiles sorts the files into
 * groups, each group keeps its own collapsed state, and each tile reports opening and ticking
 * through handlers that pass down from the top. The selection belongs to the parent: tiles are
 * told whether they are ticked and never remember it.
 */
import type { List } from "immutable";
import { memo, type ReactElement } from "react";
import { ConsentIcon } from "../../../../common/components/PatientFolder/ConsentIcon";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { Id } from "../../../../common/records/people/UserRecord";
import { isSameId } from "../../../../common/reducers/caseRows";
import { patientFileThumbnail } from "../../../../common/utils/files/fileAddresses";
import { classNames } from "../../../../common/utils/screen/styled";
import { useCollapsed } from "../../../../common/utils/screen/useCollapsed";
import { plain } from "../../../../common/utils/store/persistent";
import classes from "./FileGroups.module.css";
import { type FileGroup, type Grouping, groupFiles, type LibraryFile } from "./groupFiles";

type TileHandlers = {
  onOpen: (file: LibraryFile) => void;
  onSelect: (file: LibraryFile, isSelected: boolean) => void;
};

type Ticks = TileHandlers & {
  /** Other files are on their way, and a tick would stay behind, out of sight. */
  isOutdated: boolean;
};

/**
 * The memo compares these props one by one by identity, so the handlers must stay the same
 * functions between renders, or it saves nothing.
 */
type FileGroupsProps = Ticks & { files: List<LibraryFile>; selected: List<LibraryFile>; groupBy: Grouping };

/** One page of files, drawn again only when something in it has changed. */
export const FileGroups = memo(function FileGroups({
  files,
  selected,
  groupBy,
  ...handlers
}: FileGroupsProps): ReactElement {
  // Ticks are matched by id and not by record, since a file that was fetched again may come as a
  // different record.
  const selectedIds = selected.map((file) => file.get("id"));
  return (
    <>
      {groupFiles(files, groupBy).map((group) => (
        <Group key={`${groupBy} ${group.key}`} group={group} selectedIds={selectedIds} {...handlers} />
      ))}
    </>
  );
});

/**
 * The grouping is part of the key in FileGroups, so a group starts afresh under another grouping
 * even if its own key is the same.
 */
type GroupProps = Ticks & { group: FileGroup; selectedIds: List<Id> };

function Group({ group, selectedIds, ...handlers }: GroupProps): ReactElement {
  const [collapsed, toggle] = useCollapsed({});
  // A collapsed group leaves its tiles out of the page altogether. Their ticks are not lost, as
  // the selection is held above.
  return (
    <section className={classes.group}>
      <h2 className={classNames(classes.heading, collapsed && classes.collapsed)}>
        <button type="button" aria-expanded={!collapsed} onClick={toggle}>
          <i className={`fa fa-chevron-${collapsed ? "up" : "down"}`} aria-hidden="true" />
          {group.headingLabel.map((part) => (
            <span key={part} className={classes.part}>
              {part}
            </span>
          ))}
        </button>
      </h2>
      {!collapsed && (
        <ul className={classes.tiles}>
          {group.files.map((file) => (
            <Tile
              key={file.get("id")}
              file={file}
              isSelected={selectedIds.some((id) => isSameId(id, file.get("id")))}
              {...handlers}
            />
          ))}
        </ul>
      )}
    </section>
  );
}

const TILE_WIDTH = 160;

type TileProps = Ticks & { file: LibraryFile; isSelected: boolean };

function Tile({ file, isSelected, isOutdated, onOpen, onSelect }: TileProps): ReactElement {
  const record = plain<PatientFileRecord>(file);
  const { id, name, folderId, patient } = record;
  // Takes what follows the first comma: "Scan,9434765919" gives "9434765919", and "a,b,c" gives
  // "b,c". A name without a comma, such as "Scan 1", is shown whole.
  const [, afterComma = name] = /,(.*)/s.exec(name) ?? [];
  // The button is named after the full file name and the image has an empty alt, so a screen
  // reader does not announce the picture twice. The caption is the checkbox's label, so clicking
  // the text ticks the file too.
  return (
    <li className={classes.tile}>
      <button type="button" className={classes.picture} aria-label={`Open ${name}`} onClick={() => onOpen(file)}>
        <img
          className={record.sensitiveFlag ? "sensitive-thumbnail" : undefined}
          src={patientFileThumbnail(folderId, record, TILE_WIDTH)}
          alt=""
          draggable={false}
        />
        <ConsentIcon consented={record.consented} borderRadius={0} />
      </button>
      <label className={classes.caption}>
        <input
          type="checkbox"
          checked={isSelected}
          disabled={isOutdated}
          onChange={() => onSelect(file, !isSelected)}
        />
        <span>
          <span>{record.date}</span>
          <span>
            {patient?.type === "Verified" && "NHS#"} {afterComma}
          </span>
          <span>ID: {id}</span>
        </span>
      </label>
    </li>
  );
}
