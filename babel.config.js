module.exports = (api) => {
  // Jest runs plain scripts, which cannot load a module on demand; there it becomes a require.
  const plugins = api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : [];
  return { presets: ['babel-preset-expo'], plugins };
};
