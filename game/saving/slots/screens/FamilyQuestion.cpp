#include "game/saving/slots/screens/FamilyQuestion.h"
#include <algorithm>
#include <functional>
#include "engine/core/Log.h"
#include "engine/device/Web.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Cancelled.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/runtime/texts/TranslationManager.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/previews/PlayerProfileSavePreview.h"
#include "game/saving/slots/widgets/AsyncButtonClickListener.h"

static std::string QuestionText(const char* key) {
    std::string text;
    TranslationManager::GetDataFromKey(key, text);
    return text;
}

void FamilyQuestion::Wake() { _children.Init(); }

Task<bool> FamilyQuestion::AskAsync(std::shared_ptr<ICloudSlotController> cloud, SaveSlotList going) {
    CancelSource asking;
    AtExit<std::function<void()>> hide([this, &asking] {
        asking.Cancel();
        if (IsAlive()) Owner().SetActive(false);
    });
    Owner().SetActive(true);
    _name->text = cloud->Account();
    ShowGoing(going);
    ShowThere(cloud, asking.Token());
    co_return co_await AsyncButtonClickListener::WaitEitherAsync(_yesButton, _noButton);
}

void FamilyQuestion::Refuse() { _noButton->OnClick.Raise(); }

void FamilyQuestion::ShowGoing(const SaveSlotList& going) {
    _going->text = QuestionText(going.empty() ? "slot_nobody_goes" : "slot_goes");
    _children.ReleaseAll();
    for (const auto& slot : going) {
        PlayerProfileSavePreview& child = _children.GetInstance();
        child.Owner().name = "Child" + std::to_string(_children.GetActiveItems().size());
        child.Setup(slot->LoadAll());
    }
    const LayoutGroup& grid = *_children._elementsParent->Owner().Get<LayoutGroup>();
    const int columns = std::min(grid.columns, static_cast<int>(going.size()));
    _children._elementsParent->SetSize(Axis::X, static_cast<float>(columns) * (grid.cellSize.x + grid.spacing.x));
}

Task<> FamilyQuestion::ShowThere(std::shared_ptr<ICloudSlotController> cloud, CancelToken token) {
    _yesButton->Owner().SetActive(false);
    _there->text = QuestionText("slot_waiting");
    const char* answer = "slot_silent";
    int children = -1;
    try {
        Task<int> counting = cloud->CountSlotsAsync(token);
        co_await counting;
        children = counting.Result();
        answer = children > 0 ? "slot_known_name" : "slot_new_name";
    } catch (const Cancelled&) {
        co_return;
    } catch (const WebError& error) {
        Log::Error(error.what(), this);
        if (error.status == 401) answer = "slot_refused";
    } catch (const std::exception& error) {
        Log::Error(error.what(), this);
    }
    if (token.IsCancelled() || !IsAlive()) co_return;
    std::string text = QuestionText(answer);
    if (size_t number = text.find("{0}"); number != text.npos) text.replace(number, 3, std::to_string(children));
    _there->text = text;
    _yesButton->Owner().SetActive(children >= 0);
}

void FamilyQuestion::Describe(TypeBuilder<FamilyQuestion>& type) {
    type.Name("Game", "FamilyQuestion");
    type.Base<Component>();
    type.Field("_name", &FamilyQuestion::_name);
    type.Field("_there", &FamilyQuestion::_there);
    type.Field("_going", &FamilyQuestion::_going);
    type.Field("_children", &FamilyQuestion::_children);
    type.Field("_yesButton", &FamilyQuestion::_yesButton);
    type.Field("_noButton", &FamilyQuestion::_noButton);
    type.Method("Refuse", &FamilyQuestion::Refuse);
}
template struct Registered<FamilyQuestion>;
template struct Registered<UIElementsPool<PlayerProfileSavePreview>>;
