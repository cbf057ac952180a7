import ExpoModulesCore
import UIKit

struct SystemMenuRow: Record {
  @Field var title: String = ""
  @Field var systemName: String?
  @Field var imageUri: String?
}

/// Reports when the menu opens and closes, which UIButton tells only to subclasses.
final class SystemMenuButton: UIButton {
  var onVisibility: ((Bool) -> Void)?

  override func contextMenuInteraction(
    _ interaction: UIContextMenuInteraction,
    willDisplayMenuFor configuration: UIContextMenuConfiguration,
    animator: UIContextMenuInteractionAnimating?
  ) {
    super.contextMenuInteraction(interaction, willDisplayMenuFor: configuration, animator: animator)
    onVisibility?(true)
  }

  override func contextMenuInteraction(
    _ interaction: UIContextMenuInteraction,
    willEndFor configuration: UIContextMenuConfiguration,
    animator: UIContextMenuInteractionAnimating?
  ) {
    super.contextMenuInteraction(interaction, willEndFor: configuration, animator: animator)
    onVisibility?(false)
  }
}

/// A transparent button that fills the view and opens the menu.
final class SystemMenuView: ExpoView {
  let onChoose = EventDispatcher()
  let onVisibility = EventDispatcher()
  private let button = SystemMenuButton(frame: .zero)

  required init(appContext: AppContext? = nil) {
    super.init(appContext: appContext)
    button.showsMenuAsPrimaryAction = true
    // By default a menu that opens upwards lists its rows from the bottom.
    button.preferredMenuElementOrder = .fixed
    button.onVisibility = { [weak self] isOpened in
      self?.onVisibility(["isOpened": isOpened])
    }
    addSubview(button)
  }

  override func layoutSubviews() {
    super.layoutSubviews()
    button.frame = bounds
  }

  func show(_ rows: [SystemMenuRow]) {
    let actions = rows.map { (row: SystemMenuRow) -> UIAction in
      let title = row.title
      return UIAction(title: title, image: icon(of: row)) { [weak self] _ in
        self?.onChoose(["title": title])
      }
    }
    button.menu = UIMenu(children: actions)
  }

  /// Returns the icon of a row. Images must be files, so a development build, which loads them from a
  /// server, shows none.
  private func icon(of row: SystemMenuRow) -> UIImage? {
    if let name = row.systemName {
      return UIImage(systemName: name)
    }
    guard let uri = row.imageUri, let url = URL(string: uri), url.isFileURL,
      let image = UIImage(contentsOfFile: url.path)
    else {
      return nil
    }
    let frame = CGRect(x: 0, y: 0, width: 24, height: 24)
    let fitted = UIGraphicsImageRenderer(size: frame.size).image { _ in image.draw(in: frame) }
    return fitted.withRenderingMode(.alwaysOriginal)
  }
}
