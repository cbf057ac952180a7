import ExpoModulesCore
import Foundation

/// Ends the app for src/platform/device/app.ts, since React Native cannot do that on iPhones.
public final class AppExitModule: Module {
  public func definition() -> ModuleDefinition {
    Name("AppExit")

    Function("exit") { () -> Void in
      Foundation.exit(0)
    }
  }
}
