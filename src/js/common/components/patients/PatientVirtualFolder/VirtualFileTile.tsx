/*
 * Draws one shared file as a tile with its thumbnail, name and origins. The thumbnail's address is
 * built from the folder, the file and the props, which hold the code and date of birth of a caller
 * who has them. What the tile offers depends on the handlers it is given, so a missing handler is
 * how opening or removing is switched off.
 */
import type { ReactElement } from "react";
import type { PatientFileRecord, PatientFolderRecord } from "../../../records/files/PatientFolderRecord";
import { virtualFileThumbnail } from "../../../utils/files/fileAddresses";
import { viewersOf } from "../../PatientFolder/FileTile";
import { TILE_WIDTH, Tile, TileName } from "../../PatientFolder/Tile";
import type { PatientVirtualFolderProps } from ".";
import classes from "./PatientVirtualFolder.module.css";

type VirtualFileTileProps = Pick<
  PatientVirtualFolderProps,
  "mode" | "readOnly" | "code" | "dateOfBirth" | "canSelect" | "showSelection" | "onDeleteFile"
> & { folder: PatientFolderRecord; file: PatientFileRecord; onOpen?: () => void };

export function VirtualFileTile(props: VirtualFileTileProps): ReactElement {
  const { folder, file, mode, readOnly, canSelect = true, onOpen, onDeleteFile } = props;
  const name = file.fileName || file.name;
  // Without a mode nobody can remove the file: it takes "doctor" and a view that isn't read-only.
  const isRemovable = mode === "doctor" && !readOnly;
  return (
    <Tile
      name={name}
      thumbnailSrc={virtualFileThumbnail(folder.id, file, props, TILE_WIDTH)}
      sensitive={file.sensitiveFlag}
      viewers={viewersOf(props, "Patient")}
      canSelect={canSelect}
      onOpen={canSelect ? onOpen : undefined}
      onRemove={isRemovable ? () => onDeleteFile?.(folder.id, file.id) : undefined}
    >
      <div className={classes.caption}>
        <TileName name={name} id={file.id} />
        {originsOf(file).map((origin) => (
          <span key={origin} className={classes.origin}>
            {origin}
          </span>
        ))}
      </div>
    </Tile>
  );
}

/**
 * A flag that is false or undefined is dropped by the filter. A recording uploaded by the doctor
 * gives "From Doctor" and "Call Recording", in this order; the texts differ, so they can serve as
 * keys.
 */
function originsOf({ uploadFromDoctor, uploadFromPatient, metadata }: PatientFileRecord): string[] {
  return [
    uploadFromDoctor && "From Doctor",
    uploadFromPatient && "From Patient",
    metadata?.videoConsultationId && "Call Recording",
  ].filter((origin) => typeof origin === "string");
}
