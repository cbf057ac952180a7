// In the browser a stack loads all of Animated for `useAnimatedHeaderHeight`, which no screen calls.
module.exports = {
  Value: class {
    setValue() {}
  },
};
