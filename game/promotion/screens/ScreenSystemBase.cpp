#include "game/promotion/screens/ScreenSystemBase.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/promotion/blueprints/BlueprintProvider.h"

ScreenSystemBase::ScreenSystemBase(const PromotionServices& services, Ref<BlueprintProvider> blueprintProvider)
    : PromotionServices(services), _blueprintProvider(blueprintProvider) {
    if (!blueprintProvider) throw std::invalid_argument("blueprintProvider");
    if (!CrossPromoCore) throw std::invalid_argument("core");
    if (!FileClientCore) throw std::invalid_argument("fileClientCore");
}

ScreenSystemBase::~ScreenSystemBase() {
    life.Cancel();
    DestroyNow(view);
    if (_blueprintProvider) _blueprintProvider->Unload();
}

Task<> ScreenSystemBase::ShowAsync() {
    if (!IsVisible()) _showView = InternalShowAsync(_blueprintProvider, life.Token());
    return *_showView;
}

Task<> ScreenSystemBase::InternalShowAsync(Ref<BlueprintProvider> provider, CancelToken token) {
    std::exception_ptr error;
    try {
        Task<Ref<SceneObject>> load = provider->LoadBlueprintAsync(FileClient(), token);
        Ref<SceneObject> blueprint = co_await load;
        if (token.IsCancelled()) co_return;
        if (blueprint) {
            Log::Info(std::string("Loaded from bundle ") + (provider->LoadedFromBundle() ? "True" : "False"));
            view = &Copy(*blueprint);
            Scenes::Preserve(*view);
            const Ref<Component> screen = Present(*view);
            if (!screen) Log::Error("Game object " + view->Text() + " does not have a T on it!");
            while (screen) co_await NextFrame();
        } else {
            Log::Error("Could not load integrated view blueprint!");
        }
    } catch (const Cancelled&) {
    } catch (...) {
        error = std::current_exception();
        Log::Error(TextOf(error));
    }
    if (token.IsCancelled()) co_return;  // this system is gone, and has tidied up
    Destroy(view);                       // half a screen would cover the game for good
    provider->Unload();
    if (error) std::rethrow_exception(error);
}
