// React Navigation's stack imports Animated for `useAnimatedHeaderHeight`, which no screen calls. The
// browser build gets this stub, so that Animated is not loaded.
module.exports = {
  Value: class {
    setValue() {}
  },
};
