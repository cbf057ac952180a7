import ExpoModulesCore

/// The native view of src/platform/input/SystemMenu.tsx.
public final class SystemMenuModule: Module {
  public func definition() -> ModuleDefinition {
    Name("SystemMenu")

    View(SystemMenuView.self) {
      Events("onChoose", "onVisibility")

      Prop("rows") { (view: SystemMenuView, rows: [SystemMenuRow]) in
        view.show(rows)
      }
    }
  }
}
