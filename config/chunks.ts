/**
 * Which code comes in one file. A page has its own and loads what it shares with others in few and large ones: a browser
 * takes longer for ten files than for their content.
 */
export const chunks = [
  { name: 'common', test: /node_modules.@?vue\b|src.engine.\w+\.ts|config.manifest|export-helper|preload-helper/ },
  { name: 'core', test: /src.(core|engine.page|kit.(scaling|styles))|config.index|js-md5/ },
  { name: 'kit', test: /src.kit/, minShareCount: 2 },
  // What the pages of a folder share, and what it shows to others.
  {
    name: (file: string) => /src.(\w+)/.exec(file)![1],
    debugName: 'folders',
    test: /src.(?!engine)/,
    minShareCount: 2,
  },
]
