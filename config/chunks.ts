/**
 * Which code comes in one file. A page has its own and loads what it shares with others in few and large ones: a browser
 * takes longer for ten files than for their content.
 */
export const chunks = [
  {
    name: 'common',
    test: /node_modules.@?vue\b|src.engine.\w+\.ts|config.\w+\.(ts|json)|export-helper|preload-helper/,
  },
  { name: 'core', test: /src.(core|engine.page|kit.(scaling|styles))|js-md5/ },
  { name: 'markup', test: /rich-text.(Rich|sanitize)|dompurify/ },
  // Its index would bring everything along that few pages need.
  { name: 'kit', test: /src.kit(?!.popup.Confirm|.shorts|.index)/, minShareCount: 2 },
  { name: 'shorts', test: /src.kit.shorts/ },
  // What the pages of a folder share, and what it shows to others.
  {
    name: (file: string) => /src.(\w+)/.exec(file)![1],
    debugName: 'folders',
    test: /src.(?!engine)/,
    minShareCount: 2,
  },
]
