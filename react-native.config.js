/**
 * React Native's Gradle plug-in writes this Java expression into the list of packages. The library's own package makes
 * its module as the application starts: WebRTC is loaded each time, and where that fails, nothing starts at all. This one
 * makes it when a call or a camera first asks for it.
 */
const WEBRTC = `new BaseReactPackage() {
        @Override
        public com.facebook.react.bridge.NativeModule getModule(
            String name, com.facebook.react.bridge.ReactApplicationContext context) {
          try {
            return new com.oney.WebRTCModule.WebRTCModule(context);
          } catch (Throwable failure) {
            android.util.Log.e("WebRTCModule", "WebRTC can't start", failure);
            return null;
          }
        }

        @Override
        public com.facebook.react.module.model.ReactModuleInfoProvider getReactModuleInfoProvider() {
          // The last four: it replaces no other module, isn't made early, and is neither in C++ nor of the new kind.
          return () -> java.util.Collections.singletonMap("WebRTCModule",
              new com.facebook.react.module.model.ReactModuleInfo(
                  "WebRTCModule", "WebRTCModule", false, false, false, false));
        }

        @Override
        public java.util.List<com.facebook.react.uimanager.ViewManager> createViewManagers(
            com.facebook.react.bridge.ReactApplicationContext context) {
          return new WebRTCModulePackage().createViewManagers(context);
        }
      }`;

module.exports = {
  dependencies: { 'react-native-webrtc': { platforms: { android: { packageInstance: WEBRTC } } } },
};
