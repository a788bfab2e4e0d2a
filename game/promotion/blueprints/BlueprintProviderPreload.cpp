#include "game/promotion/blueprints/BlueprintProviderPreload.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/client/FileClientCore.h"

Task<> BlueprintProviderPreload::Preload() {
    try {
        bool isThere = co_await _blueprintProvider->FetchRequiredDependenciesAsync(_fileClientCore->FileClient(),
                                                                                   _cancellationTokenSource.Token());
        Log::Info((isThere ? "Preloaded " : "Failed to preload ") + _blueprintProvider->Text());
    } catch (const InternetNotReachableException&) {  // the view asks again when it is wanted
    }
}

void BlueprintProviderPreload::Describe(TypeBuilder<BlueprintProviderPreload>& type) {
    type.Name("Game", "BlueprintProviderPreload");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_blueprintProvider", &BlueprintProviderPreload::_blueprintProvider);
    type.Field("_fileClientCore", &BlueprintProviderPreload::_fileClientCore);
}
template struct Registered<BlueprintProviderPreload>;
