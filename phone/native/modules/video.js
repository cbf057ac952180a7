// A video player that shows no image. Tests send its events.
const { expoModule } = require('../fakes');

const players = [];
let isLoaded = false;

class VideoPlayer extends expo.SharedObject {
  playing = false;
  status = 'readyToPlay';
  currentTime = 0;
  constructor({ uri }) {
    super();
    this.uri = uri;
    this.__expo_shared_object_id__ = players.push(this);
  }
  play() {
    this.playing = true;
  }
  pause() {
    this.playing = false;
  }
}

expoModule('ExpoVideo');
Object.defineProperty(expo.modules.ExpoVideo, 'VideoPlayer', {
  get() {
    isLoaded = true;
    return VideoPlayer;
  },
});

module.exports = {
  /** Returns whether the app has loaded the package's JavaScript. */
  isLoaded: () => isLoaded,
  newest: () => players.at(-1),
  emit: host.withCrashReport((event, payload) => players.at(-1).emit(event, payload)),
};
