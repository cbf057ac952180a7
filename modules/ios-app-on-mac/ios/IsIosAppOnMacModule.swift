import ExpoModulesCore
import Foundation

/// Tells src/platform/device/app.ts whether the iPhone app runs on a Mac.
public final class IsIosAppOnMacModule: Module {
  public func definition() -> ModuleDefinition {
    Name("IsIosAppOnMac")

    Function("isIosAppOnMac") { () -> Bool in
      ProcessInfo.processInfo.isiOSAppOnMac
    }
  }
}
