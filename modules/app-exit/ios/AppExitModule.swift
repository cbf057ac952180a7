import ExpoModulesCore
import Foundation

/// React Native has no way to end an app. Called by src/platform/device/app.ts.
public final class AppExitModule: Module {
  public func definition() -> ModuleDefinition {
    Name("AppExit")

    Function("exit") { () -> Void in
      Foundation.exit(0)
    }
  }
}
