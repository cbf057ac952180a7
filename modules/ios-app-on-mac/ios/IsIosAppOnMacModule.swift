import ExpoModulesCore
import Foundation

/// Called by src/platform/device/app.ts.
public final class IsIosAppOnMacModule: Module {
  public func definition() -> ModuleDefinition {
    Name("IsIosAppOnMac")

    Function("isIosAppOnMac") { () -> Bool in
      ProcessInfo.processInfo.isiOSAppOnMac
    }
  }
}
