#include "game/promotion/banners/BaseBanner.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"

void BaseBanner::SetCanShow(bool value) {
    if (std::exchange(_canShow, value) == value || !_loaded) return;
    if (value) Activate();
    else Deactivate();
}

void BaseBanner::OnEnabled() {
    if (!_loaded || !_canShow) return;
    Log::Info("enabled", this);
    Activate();
}

void BaseBanner::OnDisabled() {
    if (!_loaded || !_canShow) return;
    Log::Info("disabled", this);
    Deactivate();
}

void BaseBanner::UseShownGames() {
    if (_loaded && _canShow) Deactivate();
    _loaded = true;
    if (_canShow && IsEnabled() && Owner().IsActiveInHierarchy()) Activate();
}

void BaseBanner::DispatchImpressionGameEvent(const GameInfo& game, const Customizer& customizer) {
    if (Events) Events->ListenImpression(Group, game, customizer);
    else Log::Error("Null Events", this);
}

void BaseBanner::Describe(TypeBuilder<BaseBanner>& type) {
    type.Name("Game", "CrossPromo.BaseBanner");
    type.Base<GroupLoader>();
    type.NeverSaved();
    type.Field("_isVisibleAnimatorKey", &BaseBanner::_isVisibleAnimatorKey);
    type.Field("_changeDisplayedGameDelay", &BaseBanner::_changeDisplayedGameDelay);
    type.Event("Display", &BaseBanner::Display);
}
template struct Registered<BaseBanner>;
