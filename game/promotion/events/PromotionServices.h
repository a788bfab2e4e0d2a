#pragma once
#include <memory>
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/Customizer.h"

class CrossPromoCoreBehaviour;
class FileClientCore;
class ParentalViewSystem;
class ScriptableCrossPromoEvents;

/// What every banner and screen works with. Whoever creates one hands these over before its first frame.
struct PromotionServices {
    Ref<CrossPromoCoreBehaviour> CrossPromoCore;
    Ref<ScriptableCrossPromoEvents> Events;
    Ref<::FileClientCore> FileClientCore;
    std::shared_ptr<::ParentalViewSystem> ParentalViewSystem;

    /// The first of each in the loaded scenes; none of those that they lack.
    static PromotionServices Find();

    void UseServices(const PromotionServices& services) { *this = services; }
    Ref<IFileClient> FileClient() const;
    /// Shows the group's gate, then opens the game or its store page. False only when the gate was not passed:
    /// a failure is logged.
    Task<bool> OpenBehindGate(GamesGroup::Pointer group, ResolvedGameInfo game, Customizer customizer);
};
