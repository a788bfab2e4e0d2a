#include "game/menus/widgets/OpenPrivacyPolicy.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Web.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/gates/ParentalViewSystem.h"

void OpenPrivacyPolicy::Start() {
    _parentalViewLoader = Scenes::First<ParentalViewLoader>();
    if (!_parentalViewLoader) {
        Log::Error("ParentalViewLoader not found", this);
        Owner().SetActive(false);
    } else if (Ref<Button> _button = Owner().Get<Button>()) {
        _button->OnClick.Add(this, &OpenPrivacyPolicy::Clicked);
    }
}

Task<> OpenPrivacyPolicy::OpenPrivacyPolicyTerms() {
    const bool hasPassed = co_await _parentalViewLoader->System()->Show();
    if (!hasPassed || !IsAlive()) co_return;
    if (url.starts_with("http")) Web::Open(url);
    else Web::OpenOwnPage(url);
}

void OpenPrivacyPolicy::Describe(TypeBuilder<OpenPrivacyPolicy>& type) {
    type.Name("Game", "OpenPrivacyPolicy");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("url", &OpenPrivacyPolicy::url);
}
template struct Registered<OpenPrivacyPolicy>;
