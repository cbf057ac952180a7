import ExpoModulesCore
import Foundation

/// React Native can end an app on Android only. Called by src/platform/app.ts.
public final class AppExitModule: Module {
  public func definition() -> ModuleDefinition {
    Name("AppExit")

    Function("exit") { () -> Void in
      Foundation.exit(0)
    }
  }
}
