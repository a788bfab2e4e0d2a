#include "game/saving/slots/screens/DeleteGamePopup.h"
#include <functional>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/previews/ISaveSlotUIMetaDisplay.h"
#include "game/saving/slots/widgets/AsyncButtonClickListener.h"

void DeleteGamePopup::Show() { Owner().SetActive(true); }

void DeleteGamePopup::Hide() {
    if (IsAlive()) Owner().SetActive(false);
}

void DeleteGamePopup::ShowSlot(const SaveSlot& slot) {
    SlotBlocks blocks = slot.LoadAll();
    Show();
    ISaveSlotUIMetaDisplay::SetupAllBelow(Owner(), blocks);
}

Task<bool> DeleteGamePopup::WaitUserAcceptAsync() {
    AtExit<std::function<void()>> hide([this] { Hide(); });
    Show();
    co_return co_await AsyncButtonClickListener::WaitEitherAsync(_yesButton, _noButton);
}

void DeleteGamePopup::Accept() { _yesButton->OnClick.Raise(); }
void DeleteGamePopup::Refuse() { _noButton->OnClick.Raise(); }

void DeleteGamePopup::Describe(TypeBuilder<DeleteGamePopup>& type) {
    type.Name("Game", "SaveSystem.UI.DeleteGamePopup");
    type.Base<Component>();
    type.Field("_yesButton", &DeleteGamePopup::_yesButton);
    type.Field("_noButton", &DeleteGamePopup::_noButton);
    type.Method("Show", &DeleteGamePopup::Show);
    type.Method("Hide", &DeleteGamePopup::Hide);
    type.Method("Accept", &DeleteGamePopup::Accept);
    type.Method("Refuse", &DeleteGamePopup::Refuse);
}
template struct Registered<DeleteGamePopup>;
