// Panels that the back key would not close.
#include "engine/content/ContentCheck.h"
#include "engine/device/json/JsonValue.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Picture.h"
#include "game/runtime/backkey/IHandleBackButton.h"

namespace {
constexpr const char* PanelFrame = "popup-frame";  // the picture that all panels share

/// A blueprint by itself may get the key from whoever opens it.
const bool arePanelsChecked = ContentCheck::Add<Picture>([](Picture& frame, ContentCheck& check) {
    const auto* name = check.Written(frame, "sprite").As<std::string>();
    if (!check.IsScene() || !name || *name != PanelFrame) return;
    for (const Transform* place = &frame.Place(); place; place = place->Parent())
        if (place->Owner().Get<IHandleBackButton>()) return;
    check.Report(frame, "sprite", "the back key does not close this panel: nothing on it or above it handles the key");
});
}
