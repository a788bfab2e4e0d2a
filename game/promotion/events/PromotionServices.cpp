#include "game/promotion/events/PromotionServices.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/gates/ParentalViewSystem.h"

PromotionServices PromotionServices::Find() {
    Ref<ParentalViewLoader> gates = Scenes::First<ParentalViewLoader>(Where::Loaded);
    return {Scenes::First<CrossPromoCoreBehaviour>(Where::Loaded),
            Scenes::First<ScriptableCrossPromoEvents>(Where::Loaded), Scenes::First<::FileClientCore>(Where::Loaded),
            gates ? gates->System() : nullptr};
}

Ref<IFileClient> PromotionServices::FileClient() const { return FileClientCore->FileClient(); }

Task<bool> PromotionServices::OpenBehindGate(GamesGroup::Pointer group, ResolvedGameInfo game, Customizer customizer) {
    const PromotionServices services = *this;  // the view may be gone when the gate answers
    try {
        if (!services.ParentalViewSystem) throw std::runtime_error("ParentalViewSystem is none");
        const bool hasPassed = co_await services.ParentalViewSystem->ShowParentalByGroup(group);
        if (!hasPassed) co_return false;
        services.Events->ListenGameClick(group, game, customizer);
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    co_return true;
}
