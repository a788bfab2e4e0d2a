#include "game/services/ads/banners/BannerAdsDraggableBehaviur.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/utilities/ZDUtilities.h"

void BannerAdsDraggableBehaviur::Start() {
    if (topRow && topRow->IsActive()) Destroy(this);
    else cameraManager = ZDCameraManager::Instance();
}

void BannerAdsDraggableBehaviur::Update() {
    if (!IsSomethingHeldHigh()) _bannerHideRoomHandle.Dispose();
    else if (!_bannerHideRoomHandle) _bannerHideRoomHandle = _hideCounterBanner->GetHandle();
}

bool BannerAdsDraggableBehaviur::IsSomethingHeldHigh() const {
    if (!cameraManager) return false;
    for (const auto& [finger, held] : cameraManager->InputsWithObjects()) {
        const auto* thing = dynamic_cast<const ZDDraggableObject*>(held.Input.Get());
        if (thing && ZDUtilities::CalculateBoundsFromRenderers(thing->Owner()).Top().y >= BannerBand) return true;
    }
    return false;
}

void BannerAdsDraggableBehaviur::Describe(TypeBuilder<BannerAdsDraggableBehaviur>& type) {
    type.Name("Game", "BannerAdsDraggableBehaviur");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_hideCounterBanner", &BannerAdsDraggableBehaviur::_hideCounterBanner);
    type.Field("topRow", &BannerAdsDraggableBehaviur::topRow);
}
template struct Registered<BannerAdsDraggableBehaviur>;
