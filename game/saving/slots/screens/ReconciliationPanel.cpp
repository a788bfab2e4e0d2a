#include "game/saving/slots/screens/ReconciliationPanel.h"
#include <functional>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/slots/screens/SlotReconciliationElement.h"
#include "game/saving/slots/widgets/AsyncButtonClickListener.h"

Task<bool> ReconciliationPanel::ShowAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud) {
    AtExit<std::function<void()>> hide([this] {
        if (IsAlive()) Owner().SetActive(false);
    });
    Owner().SetActive(true);
    _local->SetUp(*local);
    _cloud->SetUp(*cloud);
    co_return co_await AsyncButtonClickListener::WaitEitherAsync(_local->Button(), _cloud->Button());
}

void ReconciliationPanel::DecideLater() {
    OnLater.Raise();
    Destroy(&Owner());
}

void ReconciliationPanel::Describe(TypeBuilder<ReconciliationPanel>& type) {
    type.Name("Game", "SaveSystem.UI.ReconciliationPanel");
    type.Base<Component>();
    type.Field("_local", &ReconciliationPanel::_local);
    type.Field("_cloud", &ReconciliationPanel::_cloud);
    type.Method("DecideLater", &ReconciliationPanel::DecideLater);
}
template struct Registered<ReconciliationPanel>;
