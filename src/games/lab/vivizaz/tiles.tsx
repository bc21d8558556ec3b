/**
 * Shows label and value pairs in order; labels are also the keys, so keep them distinct.
 */
export type Tile = readonly [label: string, value: string];

export const Tiles = ({ tiles }: { tiles: readonly Tile[] }) => (
  <div class="al-tiles">
    {tiles.map(([label, value]) => (
      <div key={label}>
        <small>{label}</small>
        <b>{value}</b>
      </div>
    ))}
  </div>
);
